import { MarketReferencesForm } from '@/components/catalogue/market-reference/MarketReferencesForm'
import { PokemonVariantSelector } from '@/components/catalogue/pokemon/PokemonVariantSelector'
import { PriceField } from '@/components/listings/PriceField'
import { QuantityField } from '@/components/listings/QuantityField'
import { ChoiceField } from '@/components/ui/choice-field'
import { Field } from '@/components/ui/field'
import { Input } from '@/components/ui/input'
import { Switch } from '@/components/ui/switch'
import { Textarea } from '@/components/ui/textarea'
import {
  CATEGORIES,
  CONDITIONS,
  GAMES,
  GRADING_COMPANIES,
  LANGUAGE_REQUIRED_CATEGORIES,
  PH_LOCATIONS,
} from '@/data/marketplace'
import { formatVariantLabel } from '@/lib/catalogue/cards/price-labels'
import type { ListingEdit } from '@/lib/listings/editor/use-listing-edit'
import { LANGUAGE_CHOICES } from '@/lib/listings/labels'
import { EditorSection } from './EditorSection'

type FieldsProps = { edit: ListingEdit }

export function BasicFields({ edit: { form, change, isAutoPriced } }: FieldsProps) {
  return (
    <EditorSection title="Basic info">
      <div className="grid gap-4">
        <Field label="Title" required error={!form.title.trim() && 'Enter a title.'}>
          <Input
            value={form.title}
            maxLength={200}
            onChange={(event) => change({ title: event.target.value })}
          />
        </Field>
        <PriceField
          label="Price (₱)"
          hint={isAutoPriced && 'This price follows the market. If you change it, live auto-update pauses.'}
          value={form.price}
          onChange={(price) => change({ price })}
        />
        <Field label="Description">
          <Textarea
            rows={4}
            maxLength={10_000}
            value={form.description}
            onChange={(event) => change({ description: event.target.value })}
          />
        </Field>
      </div>
    </EditorSection>
  )
}

export function ItemFields({ edit }: FieldsProps) {
  const { form, change, isSold } = edit
  return (
    <EditorSection title="Category & game">
      <div className="grid gap-4">
        <ChoiceField
          label="Category"
          choices={CATEGORIES}
          value={form.category}
          onChange={(category) => change({ category })}
        />
        <ChoiceField label="Game" choices={GAMES} value={form.game} onChange={(game) => change({ game })} />
        {edit.variant.cardId && <VariantField variant={edit.variant} />}
        <ChoiceField
          label="Condition"
          choices={CONDITIONS}
          value={form.condition}
          onChange={(condition) => change({ condition })}
        />
        {LANGUAGE_REQUIRED_CATEGORIES.includes(form.category) && (
          <ChoiceField
            label="Language"
            choices={LANGUAGE_CHOICES}
            value={form.language}
            onChange={(language) => change({ language })}
          />
        )}
        <QuantityField
          label="Quantity"
          hint={
            isSold
              ? 'This listing stays sold, whatever its quantity. List restocks as a new item.'
              : 'Update inventory anytime — extra copies, restocks, or corrections.'
          }
          value={form.quantity}
          onChange={(quantity) => change({ quantity })}
        />
        {form.category === 'slabs' && (
          <div className="grid grid-cols-2 gap-3">
            <ChoiceField
              label="Grading company"
              placeholder="Select"
              choices={GRADING_COMPANIES}
              value={form.grading_company}
              onChange={(grading_company) => change({ grading_company })}
            />
            <Field label="Grade">
              <Input
                value={form.grade}
                maxLength={50}
                onChange={(event) => change({ grade: event.target.value })}
              />
            </Field>
          </div>
        )}
      </div>
    </EditorSection>
  )
}

function VariantField({ variant }: { variant: ListingEdit['variant'] }) {
  const { cardId, value, isChanged, reference, onPick } = variant
  return (
    <div className="grid gap-2">
      <PokemonVariantSelector cardId={cardId} value={value} onChange={onPick} autoSelectFirst={false} />
      {isChanged && (
        <p role="status" className="text-ink-soft text-sm">
          {reference?.php == null
            ? 'No Holvane market reference for this variant yet. Variant label will still be saved.'
            : `New reference: ₱${Math.round(reference.php).toLocaleString('en-PH')} · ${formatVariantLabel(reference.variant ?? value)}`}
        </p>
      )}
    </div>
  )
}

export function DeliveryFields({ edit: { form, change } }: FieldsProps) {
  return (
    <EditorSection title="Shipping & meet-up">
      <div className="grid gap-2">
        <ChoiceField
          label="Location"
          placeholder="Select area"
          choices={PH_LOCATIONS}
          value={form.location}
          onChange={(location) => change({ location })}
        />
        <Switch
          label="Shipping available"
          checked={form.shipping_available}
          onChange={(event) => change({ shipping_available: event.target.checked })}
        />
        <Switch
          label="Meet-up available"
          checked={form.meetup_available}
          onChange={(event) => change({ meetup_available: event.target.checked })}
        />
        {form.shipping_available && (
          <Field label="Shipping notes">
            <Input
              value={form.shipping_notes}
              maxLength={1000}
              placeholder="e.g. ₱150 LBC nationwide"
              onChange={(event) => change({ shipping_notes: event.target.value })}
            />
          </Field>
        )}
      </div>
    </EditorSection>
  )
}

export function ReferenceFields({ edit: { form, change } }: FieldsProps) {
  const { ref_collectr_url, ref_ebay_url, ref_pricecharting_url, ref_yuyutei_url, ref_custom_note } = form
  const references = {
    ref_collectr_url,
    ref_ebay_url,
    ref_pricecharting_url,
    ref_yuyutei_url,
    ref_custom_note,
  }
  return (
    <div className="mt-7">
      <MarketReferencesForm value={references} onChange={change} defaultOpen />
    </div>
  )
}
