/*
 * Draws the inputs for the alert rules of one watch: a currency, a checkbox per alert type and an
 * amount for the types that have a target. It holds no state of its own. The parent passes the
 * whole form down, and every input reports just the top-level field that it changed, for the
 * parent to merge.
 */
import { AmountInput } from '@/components/ui/amount-input'
import { Checkbox } from '@/components/ui/checkbox'
import { Field } from '@/components/ui/field'
import { FormFields } from '@/components/ui/form-fields'
import { Select } from '@/components/ui/select'
import {
  type AlertCurrency,
  type AlertType,
  AlertTypes,
  CURRENCY_SIGNS,
} from '@/lib/discovery/price-alerts/alert-rule'
import { type AlertForm, isTarget, TARGET_LABELS } from '@/lib/discovery/watches/alert-form'

/**
 * The Record type makes the compiler demand a label for every alert type, so a new type can't be
 * added without one. The labels also name the amount inputs for screen readers.
 */
const LABELS: Record<AlertType, string> = {
  new_ath: 'New All-Time High',
  new_atl: 'New All-Time Low',
  ...TARGET_LABELS,
  daily_move: 'Daily Move (≥10%)',
  weekly_move: 'Weekly Move (≥20%)',
}

type AlertFieldsProps = { form: AlertForm; disabled: boolean; onChange: (change: Partial<AlertForm>) => void }

export function AlertFields({ form: { currency, isOn, amounts }, disabled, onChange }: AlertFieldsProps) {
  // The parent merges changes only at the top level, so each handler copies the whole map: with
  // new_ath on, ticking daily_move must send both, or new_ath would be lost. Unticking a target
  // disables its amount but keeps the text, which is back when the box is ticked again. Minus
  // signs are removed while typing, so -50 becomes 50.
  return (
    <>
      <Field label="Currency">
        <Select
          value={currency}
          onChange={(event) => onChange({ currency: event.target.value as AlertCurrency })}
        >
          <option value="PHP">PHP (₱)</option>
          <option value="JPY">JPY (¥)</option>
        </Select>
      </Field>
      <FormFields isSending={disabled}>
        <fieldset aria-label="Alerts" className="grid min-w-0 gap-1">
          {AlertTypes.map((type) => (
            <div key={type} className="flex items-center gap-3">
              <Checkbox
                label={LABELS[type]}
                className="grow"
                checked={isOn[type] ?? false}
                onChange={(event) => onChange({ isOn: { ...isOn, [type]: event.target.checked } })}
              />
              {isTarget(type) && (
                <AmountInput
                  aria-label={`${LABELS[type]} amount`}
                  placeholder={`${CURRENCY_SIGNS[currency]} amount`}
                  className="w-34"
                  disabled={!isOn[type]}
                  value={amounts[type] ?? ''}
                  onChange={(event) =>
                    onChange({ amounts: { ...amounts, [type]: event.target.value.replaceAll('-', '') } })
                  }
                />
              )}
            </div>
          ))}
        </fieldset>
      </FormFields>
    </>
  )
}
