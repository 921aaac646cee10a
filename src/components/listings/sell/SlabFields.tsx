import { ChoiceField } from '@/components/ui/choice-field'
import { Field } from '@/components/ui/field'
import { Input } from '@/components/ui/input'
import { GRADING_COMPANIES, SLAB_CONDITIONS, SLAB_LABEL_TYPES } from '@/data/marketplace'
import { needsOfficialCard } from '@/lib/listings/sell/sell-form'
import type { SellFormState } from '@/lib/listings/sell/use-sell-form'
import { FieldBox } from './FieldBox'
import { OfficialCardFields } from './OfficialCardFields'

export function SlabFields({ sell }: { sell: SellFormState }) {
  return (
    <>
      {needsOfficialCard(sell.form) && (
        <FieldBox title="Card">
          <OfficialCardFields sell={sell} itemName="Graded Singles" />
        </FieldBox>
      )}
      <GradingFields sell={sell} />
    </>
  )
}

function GradingFields({ sell: { form, change } }: { sell: SellFormState }) {
  return (
    <FieldBox title="Grading details">
      <div className="grid grid-cols-2 gap-3">
        <ChoiceField
          label="Company"
          required
          placeholder="PSA, BGS…"
          choices={GRADING_COMPANIES}
          value={form.gradingCompany}
          onChange={(gradingCompany) => change({ gradingCompany })}
        />
        <Field label="Grade" required>
          <Input
            value={form.grade}
            maxLength={50}
            placeholder="10"
            onChange={(event) => change({ grade: event.target.value })}
          />
        </Field>
      </div>
      <Field label="Certification #" required>
        <Input
          value={form.certNumber}
          maxLength={100}
          placeholder="e.g. 12345678"
          onChange={(event) => change({ certNumber: event.target.value })}
        />
      </Field>
      <div className="grid grid-cols-1 gap-x-3 gap-y-4 sm:grid-cols-2">
        <ChoiceField
          label="Label type"
          placeholder="Select"
          choices={SLAB_LABEL_TYPES}
          value={form.labelType}
          onChange={(labelType) => change({ labelType })}
        />
        <ChoiceField
          label="Slab condition"
          required
          placeholder="Select"
          choices={SLAB_CONDITIONS}
          value={form.slabCondition}
          onChange={(slabCondition) => change({ slabCondition })}
        />
      </div>
    </FieldBox>
  )
}
