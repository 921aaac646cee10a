import { ChoiceField } from '@/components/ui/choice-field'
import { Field } from '@/components/ui/field'
import { Input } from '@/components/ui/input'
import { FOIL_TYPES } from '@/data/marketplace'
import { getRaritiesForGame } from '@/lib/listings/labels'
import { needsOfficialCard, setByHand } from '@/lib/listings/sell/sell-form'
import type { SellFormState } from '@/lib/listings/sell/use-sell-form'
import { FieldBox } from './FieldBox'
import { OfficialCardFields } from './OfficialCardFields'

export function SinglesFields({ sell }: { sell: SellFormState }) {
  const { form, change } = sell
  return (
    <FieldBox title="Card details">
      {needsOfficialCard(form) ? (
        <OfficialCardFields sell={sell} itemName="Singles" />
      ) : (
        <TypedCardFields sell={sell} />
      )}
      <ChoiceField
        label="Foil / Finish"
        placeholder="Non-Foil, Holo, Parallel, etc."
        choices={FOIL_TYPES}
        value={form.foilType}
        onChange={(foilType) => change((form) => setByHand(form, 'foilType', foilType))}
      />
    </FieldBox>
  )
}

/** The fields for a card of a game without a card database. */
function TypedCardFields({ sell: { form, change } }: { sell: SellFormState }) {
  return (
    <div className="grid grid-cols-2 gap-x-3 gap-y-4">
      <Field label="Set name" required className="col-span-2">
        <Input
          value={form.setName}
          maxLength={200}
          placeholder="Set name"
          onChange={(event) => change((form) => setByHand(form, 'setName', event.target.value))}
        />
      </Field>
      <Field label="Card number">
        <Input
          value={form.cardNumber}
          maxLength={100}
          placeholder="215/203"
          onChange={(event) => change((form) => setByHand(form, 'cardNumber', event.target.value))}
        />
      </Field>
      <ChoiceField
        label="Rarity"
        required
        placeholder="Select"
        choices={getRaritiesForGame(form.game)}
        value={form.rarity}
        onChange={(rarity) => change((form) => setByHand(form, 'rarity', rarity))}
      />
    </div>
  )
}
