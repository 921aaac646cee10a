/*
 * Provides the fields that the forms for adding and editing a holding have in common. The parent
 * owns the form's state: each field shows a value from `form` and reports its edit through
 * `onChange`, and the quantity is tidied when the user leaves it. Slots around the condition and
 * the cost let a dialog insert its own fields.
 */
import type { ComponentProps, ReactNode } from 'react'
import { ChoiceField } from '@/components/ui/choice-field'
import { Field } from '@/components/ui/field'
import { Input } from '@/components/ui/input'
import { PesoField } from '@/components/ui/peso-field'
import { selectOnFocus } from '@/components/ui/select-on-focus'
import { Textarea } from '@/components/ui/textarea'
import { type HoldingForm, readQuantity } from '@/lib/collector/portfolio/holding-form'
import {
  CONDITION_LABELS,
  CONDITION_VALUES,
  type HoldingCondition,
  MAX_NOTES_LENGTH,
  MAX_QUANTITY,
} from '@/lib/collector/portfolio/holding-terms'

const CONDITIONS = CONDITION_VALUES.map((value) => ({ value, label: CONDITION_LABELS[value] }))

const LABELS = {
  add: {
    cost: 'Cost Basis (₱, per card — optional)',
    date: 'Acquisition Date (optional)',
    notes: 'Notes (optional)',
  },
  edit: { cost: 'Cost Basis (₱, per card)', date: 'Acquisition Date', notes: 'Notes' },
}

type HoldingFieldsProps = {
  /**
   * Picks the labels. It also decides whether the hint about clearing the cost is shown, and how a
   * quantity above the maximum is treated.
   */
  purpose: keyof typeof LABELS
  form: HoldingForm
  /**
   * Receives only the fields that changed, so the parent has to merge them into its form.
   */
  onChange: (change: Partial<HoldingForm>) => void
  /** Replaces the condition field, for example with a slab's grade. */
  inPlaceOfCondition?: ReactNode
  beforeCost?: ReactNode
  afterCost?: ReactNode
  notesPlaceholder?: string
}

/**
 * A slot may be `false`, which lets callers write `isSlab && ...`. For `inPlaceOfCondition`, any
 * falsy value brings back the condition field.
 */
export function HoldingFields({ purpose, form, onChange: change, ...extras }: HoldingFieldsProps) {
  const labels = LABELS[purpose]

  // Runs on blur and not on each keystroke, so that the field can be empty for a moment while the
  // user types a new number.
  function tidyQuantity() {
    // When editing, a quantity that is too large is left for the form to reject: correcting it could save a
    // number that the user didn't type.
    if (purpose === 'edit' && Number(form.quantity) > MAX_QUANTITY) return
    // The number goes back to text for the comparison. If "03" is read as 3, the field changes to
    // "3"; a text that is already tidy causes no update.
    const quantity = String(readQuantity(form.quantity))
    if (quantity !== form.quantity) change({ quantity })
  }

  return (
    <>
      <div className="grid grid-cols-[6rem_1fr] gap-3">
        <Field label="Quantity" required>
          <Input
            type="number"
            inputMode="numeric"
            min={1}
            max={MAX_QUANTITY}
            value={form.quantity}
            onFocus={selectOnFocus}
            onChange={(event) => change({ quantity: event.target.value })}
            onBlur={tidyQuantity}
          />
        </Field>
        {extras.inPlaceOfCondition || (
          <ChoiceField
            label="Condition"
            choices={CONDITIONS}
            value={form.condition}
            onChange={(condition) => change({ condition: condition as HoldingCondition })}
          />
        )}
      </div>
      {extras.beforeCost}
      <PortfolioPrice
        label={labels.cost}
        hint={purpose === 'edit' && 'Leave blank to clear cost basis.'}
        placeholder="e.g. 500"
        value={form.costBasisPhp}
        onChange={(costBasisPhp) => change({ costBasisPhp })}
      />
      {extras.afterCost}
      <Field label={labels.date}>
        <Input
          type="date"
          max="9999-12-31"
          value={form.acquiredAt}
          onChange={(event) => change({ acquiredAt: event.target.value })}
        />
      </Field>
      <Field label={labels.notes}>
        <Textarea
          rows={2}
          maxLength={MAX_NOTES_LENGTH}
          placeholder={extras.notesPlaceholder}
          value={form.notes}
          onChange={(event) => change({ notes: event.target.value })}
        />
      </Field>
    </>
  )
}

type PortfolioPriceProps = Omit<ComponentProps<typeof PesoField>, 'onChange'> & {
  onChange: (text: string) => void
}

/** The field for a price. The browser validates it, since the portfolio's forms don't. */
export function PortfolioPrice({ onChange, ...props }: PortfolioPriceProps) {
  // The pattern accepts "500", "500.", "500.25" and ".5", but not "1.234", "-5" or a lone ".".
  // Browsers don't check an empty field against a pattern, so the price stays optional.
  return (
    <PesoField
      pattern="\d+(\.\d{0,2})?|\.\d{1,2}"
      title="An amount with at most two decimals"
      onChange={(event) => onChange(event.target.value)}
      {...props}
    />
  )
}
