/*
 * Draws the inputs for a graded card: grading company, grade, certificate number, an optional
 * designation and a reference price. Neither component keeps state of its own. Both read the slab
 * form object passed in and report edits through its methods, so they need the same object for the
 * company picked in one to steer the designations offered in the other.
 */
import { ChoiceField } from '@/components/ui/choice-field'
import { Field } from '@/components/ui/field'
import { Input } from '@/components/ui/input'
import {
  DESIGNATIONS_BY_COMPANY,
  GRADES,
  SLAB_COMPANIES,
  type SlabForm,
} from '@/lib/collector/portfolio/use-slab-form'
import { PortfolioPrice } from '../HoldingFields'

/**
 * Picking a company clears the designation in the same update, because designations are listed per
 * company and the old one may not exist for the new company.
 */
export function CompanyField({ slab }: { slab: SlabForm }) {
  return (
    <ChoiceField
      label="Grading Co."
      choices={SLAB_COMPANIES}
      value={slab.company}
      onChange={(company) => slab.choose({ company, designation: '' })}
    />
  )
}

export function SlabFields({ slab }: { slab: SlabForm }) {
  // A company without an entry here has no designations to offer, and the picker below is then
  // left out.
  const designations = DESIGNATIONS_BY_COMPANY[slab.company]
  const standard = `${slab.company} ${slab.grade}`
  return (
    <>
      <div className="grid grid-cols-[6rem_1fr] gap-3">
        <ChoiceField
          label="Grade"
          choices={GRADES}
          value={slab.grade}
          onChange={(grade) => slab.choose({ grade })}
        />
        <Field label="Cert # (optional)">
          <Input
            maxLength={64}
            value={slab.certNumber}
            onChange={(event) => slab.setCertNumber(event.target.value)}
          />
        </Field>
      </div>
      {designations && (
        <ChoiceField
          label="Grade Designation"
          placeholder={`None (Standard ${standard})`}
          hint={`Special designations like BGS Black Label or CGC Pristine are priced separately from ordinary ${standard}.`}
          choices={designations}
          value={slab.designation}
          onChange={(designation) => slab.choose({ designation })}
        />
      )}
      <PortfolioPrice
        label="Graded Reference Price (₱ — optional)"
        placeholder={slab.isLookingUp ? 'Looking up slab price…' : 'No graded reference yet'}
        hint={
          <span aria-live="polite">
            {slab.message ?? 'Manual value — raw card prices are not used for graded items.'}
          </span>
        }
        value={slab.priceText}
        onChange={slab.typePrice}
      />
    </>
  )
}
