/*
 * Provides three groups of fields for an auction form: photos, item details and pricing. They
 * share one `form` object owned by the parent, so a change made in one group is visible to the
 * others. Most inputs are bound by spreading the props that the form returns for a field name.
 * Photos and suggested details are written through `form.change` instead, because they don't come
 * from a single plain input.
 */
import { PickedPhoto } from '@/components/community/PickedPhoto'
import { SmartMetadataPanel } from '@/components/listings/SmartMetadataPanel'
import { SmartTitleHint } from '@/components/listings/SmartTitleHint'
import { ChoiceField } from '@/components/ui/choice-field'
import { Field } from '@/components/ui/field'
import { Input } from '@/components/ui/input'
import { Panel } from '@/components/ui/panel'
import { PesoField } from '@/components/ui/peso-field'
import { Select } from '@/components/ui/select'
import { Switch } from '@/components/ui/switch'
import { Textarea } from '@/components/ui/textarea'
import { CATEGORIES, CONDITIONS, GAMES, LANGUAGES } from '@/data/marketplace'
import { type AuctionForm, DURATIONS, type PhotoSlotState } from '@/lib/community/auctions/auction-form'
import { PHOTO_ROLES } from '@/lib/community/auctions/auction-state'
import type { FormValues } from '@/lib/community/use-form-values'
import { useTitleSuggestion } from '@/lib/listings/use-title-suggestion'

type FieldsProps = { form: FormValues<AuctionForm> }

export function AuctionPhotoFields({ form }: FieldsProps) {
  const { slots } = form.values
  // The form stores the slots as one array, so a change builds a new array and replaces only the
  // slot at `position`. For example, `changeSlot(1, { role })` keeps the file of the second slot
  // and leaves the others as they were.
  const changeSlot = (position: number, changes: Partial<PhotoSlotState>) =>
    form.change({ slots: slots.map((slot, place) => (place === position ? { ...slot, ...changes } : slot)) })

  // The slot's `key` identifies it for React, while its position addresses the change.
  // `isRequired` only alters the text in an empty square; nothing in this component stops a form
  // without that photo.
  return (
    <fieldset className="min-w-0">
      <legend className="font-semibold text-sm">
        Photos <span className="text-bad">*</span>
      </legend>
      <p className="mt-0.5 text-ink-faint text-sm">
        Front and back are required. Add up to 4 extras to help buyers inspect the card.
      </p>
      <div className="mt-2.5 grid grid-cols-3 gap-2.5 max-[22rem]:grid-cols-2 md:grid-cols-6">
        {slots.map(({ key, label, isRequired, file, role }, position) => (
          <div key={key} className="grid grid-cols-1 gap-1.5">
            <p className="text-ink-soft text-xs">{label}</p>
            <PickedPhoto
              label={label}
              emptyText={isRequired ? 'Required' : 'Optional'}
              file={file}
              onChange={(picked) => changeSlot(position, { file: picked })}
            />
            <Select
              aria-label={`Role of photo ${position + 1}`}
              value={role}
              onChange={(event) => changeSlot(position, { role: event.target.value })}
              className="[&_select]:pr-7 [&_select]:pl-2.5 [&_svg]:right-2"
            >
              {PHOTO_ROLES.map((choice) => (
                <option key={choice.value} value={choice.value}>
                  {choice.label}
                </option>
              ))}
            </Select>
          </div>
        ))}
      </div>
    </fieldset>
  )
}

export function AuctionItemFields({ form }: FieldsProps) {
  const { title, game, category, language } = form.values
  // Details recognized in the title fill the matching fields, but never replace a choice made by
  // hand. If the game was chosen by hand and the title yields a game and a language, only the
  // language is changed.
  const suggestion = useTitleSuggestion(title, (found) => {
    // `as const` keeps the literal names, so that each can index both the suggestion and the
    // form's values.
    for (const field of ['game', 'category', 'language'] as const) {
      // Each field is checked separately, so one without a finding keeps its value and doesn't
      // hold back the rest.
      if (found[field] && !form.chosenByHand.has(field)) form.change({ [field]: found[field] })
    }
  })
  // The same suggestion also goes to the hint and the metadata panel, which keeps them in step
  // with what was filled in.
  return (
    <>
      <Field label="Title" required>
        <Input
          placeholder="e.g. PSA 10 Charizard 1st Ed Holo or Manga Shanks OP01 JP"
          {...form.text('title')}
        />
      </Field>
      <SmartTitleHint suggestion={suggestion} />
      <SmartMetadataPanel {...{ title, suggestion, game, category, language }} />
      <Field label="Description">
        <Textarea rows={4} {...form.text('description')} />
      </Field>
      <div className="grid grid-cols-2 gap-x-2.5 gap-y-4">
        <ChoiceField label="Game" choices={GAMES} {...form.choice('game')} />
        <ChoiceField label="Category" choices={CATEGORIES} {...form.choice('category')} />
        <ChoiceField label="Condition" choices={CONDITIONS} {...form.choice('condition')} />
        <ChoiceField label="Language" choices={LANGUAGES} {...form.choice('language')} />
      </div>
      <Field label="Location">
        <Input placeholder="e.g. Cebu" {...form.text('location')} />
      </Field>
    </>
  )
}

export function AuctionPriceFields({ form }: FieldsProps) {
  // Turning on "No Reserve" removes the reserve input from view, but nothing here clears
  // `reserve_price`. Code that reads the form has to look at `no_reserve` before using that
  // amount.
  return (
    <>
      <div className="grid grid-cols-2 items-end gap-2.5">
        <PesoField label="Starting bid (₱)" {...form.text('starting_bid')} />
        <PesoField label="Buy It Now (optional)" {...form.text('buy_now_price')} />
      </div>
      <Panel className="grid grid-cols-1 gap-1 py-2">
        <Switch label="No Reserve" {...form.flag('no_reserve')} />
        {!form.values.no_reserve && (
          <PesoField
            label="Reserve price (optional)"
            hint="Auction will not sell unless this is met."
            {...form.text('reserve_price')}
          />
        )}
      </Panel>
      <ChoiceField label="Duration" choices={DURATIONS} {...form.choice('duration_hours')} />
    </>
  )
}
