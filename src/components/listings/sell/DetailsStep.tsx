import { Link } from '@tanstack/react-router'
import { QuantityField } from '@/components/listings/QuantityField'
import { SellingTermsFields } from '@/components/listings/SellingTermsFields'
import { SmartMetadataPanel } from '@/components/listings/SmartMetadataPanel'
import { SmartTitleHint } from '@/components/listings/SmartTitleHint'
import { ChoiceField } from '@/components/ui/choice-field'
import { Field } from '@/components/ui/field'
import { Input } from '@/components/ui/input'
import { Textarea } from '@/components/ui/textarea'
import { CONDITIONS, PH_LOCATIONS } from '@/data/marketplace'
import { LANGUAGE_CHOICES } from '@/lib/listings/labels'
import { askedFields } from '@/lib/listings/sell/sell-fields'
import { setByHand } from '@/lib/listings/sell/sell-form'
import type { SellFormState } from '@/lib/listings/sell/use-sell-form'
import { ListingDefaultsBox } from './ListingDefaultsBox'
import { SealedFields } from './SealedFields'
import { SinglesFields } from './SinglesFields'
import { SlabFields } from './SlabFields'

export function DetailsStep({ sell }: { sell: SellFormState }) {
  const { form, change } = sell
  const asked = askedFields(form)
  return (
    <div className="grid grid-cols-1 gap-4">
      {asked.title && <TitleField sell={sell} />}
      <ChoiceField
        label="Condition"
        required
        choices={CONDITIONS}
        value={form.condition}
        onChange={(condition) => change({ condition })}
        hint={
          // Opens a new tab, since leaving this page would lose the form.
          <Link to="/conditions" target="_blank" className="link">
            View condition guide →
          </Link>
        }
      />
      <QuantityField
        label="Quantity *"
        hint="List multiple copies of the same card in one listing (e.g. 4× playset)."
        value={form.quantity}
        onChange={(quantity) => change({ quantity })}
      />
      {asked.language && (
        <ChoiceField
          label="Language (required)"
          required
          placeholder="Select card language"
          choices={LANGUAGE_CHOICES}
          value={form.language}
          onChange={(language) => change((form) => setByHand(form, 'language', language))}
          hint="Critical for collectors — choose the print language of the card/product."
        />
      )}
      {form.category === 'singles' && <SinglesFields sell={sell} />}
      {form.category === 'slabs' && <SlabFields sell={sell} />}
      {form.category === 'sealed' && <SealedFields sell={sell} />}
      <Field label="Description">
        <Textarea
          rows={4}
          maxLength={10_000}
          placeholder="Set details, defects, photos info…"
          value={form.description}
          onChange={(event) => change({ description: event.target.value })}
        />
      </Field>
      <ChoiceField
        label="Location"
        placeholder="Select your area"
        choices={PH_LOCATIONS}
        value={form.location}
        onChange={(location) => change({ location })}
      />
      <SellingTermsFields
        terms={form.terms}
        onChange={(terms) => change({ terms })}
        locationsLabel="Meetup locations (tap to select)"
      />
      <ListingDefaultsBox sell={sell} />
    </div>
  )
}

function TitleField({ sell: { form, suggestion, change } }: { sell: SellFormState }) {
  const hasSuggestions = form.category !== 'singles' && form.category !== 'slabs'
  return (
    <>
      <div className="grid gap-1.5">
        <Field label="Title" required>
          <Input
            value={form.title}
            maxLength={200}
            placeholder="e.g. Charizard SAR Obsidian Flames or Manga Shanks OP01 JP"
            onChange={(event) => change({ title: event.target.value })}
          />
        </Field>
        <SmartTitleHint suggestion={suggestion} />
      </div>
      {hasSuggestions && (
        <SmartMetadataPanel
          title={form.title}
          suggestion={suggestion}
          setName={form.setName}
          cardNumber={form.cardNumber}
          game={form.game}
          category={form.category}
          language={form.language}
          onApplyTitle={(title) => change({ title })}
        />
      )}
    </>
  )
}
