import { ChoiceField } from '@/components/ui/choice-field'
import { Field } from '@/components/ui/field'
import { Input } from '@/components/ui/input'
import { SEAL_CONDITIONS, SEALED_PRODUCT_TYPES } from '@/data/marketplace'
import type { SellFormState } from '@/lib/listings/sell/use-sell-form'
import { FieldBox } from './FieldBox'

export function SealedFields({ sell: { form, change } }: { sell: SellFormState }) {
  return (
    <FieldBox title="Sealed product details">
      <Field label="Product / Set name" required>
        <Input
          value={form.setName}
          maxLength={200}
          placeholder="Evolving Skies"
          onChange={(event) => change({ setName: event.target.value })}
        />
      </Field>
      {/* One column on phones: side by side, the longer choices would be cut off. */}
      <div className="grid grid-cols-1 gap-x-3 gap-y-4 sm:grid-cols-2">
        <ChoiceField
          label="Product type"
          required
          placeholder="Box / Case / Tin / Pack"
          choices={SEALED_PRODUCT_TYPES}
          value={form.sealedProductType}
          onChange={(sealedProductType) => change({ sealedProductType })}
        />
        <ChoiceField
          label="Seal condition"
          required
          placeholder="Select"
          choices={SEAL_CONDITIONS}
          value={form.sealCondition}
          onChange={(sealCondition) => change({ sealCondition })}
        />
      </div>
    </FieldBox>
  )
}
