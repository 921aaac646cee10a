/*
 * Lets the user add a card of any supported game, either raw or as a slab. The item type decides
 * which fields are shown and what is sent: a raw card has a condition and a reference price, while
 * a slab has the fields from `useSlabForm`. The raw price starts as a suggestion, and the code
 * tracks whether the user has changed it, so that its source is saved correctly.
 */
import { useState } from 'react'
import type { z } from 'zod'
import { Badge } from '@/components/ui/badge'
import { Field } from '@/components/ui/field'
import { FormDialog } from '@/components/ui/form-dialog'
import { RadioCards } from '@/components/ui/radio-cards'
import { NEW_HOLDING, readHoldingForm, readPesos, toPesoText } from '@/lib/collector/portfolio/holding-form'
import type { AddMultiHoldingInput } from '@/lib/collector/portfolio/holding-schema'
import { labelGame, type PortfolioGame } from '@/lib/collector/portfolio/holding-terms'
import { useAddHolding } from '@/lib/collector/portfolio/portfolio-queries'
import { useSlabForm } from '@/lib/collector/portfolio/use-slab-form'
import { addMultiHolding } from '@/lib/portfolio-multi.functions'
import { CardSummary, Thumbnail } from '../CardSummary'
import { HoldingFields, PortfolioPrice } from '../HoldingFields'
import { CompanyField, SlabFields } from './SlabFields'

export type PortfolioCard = {
  game: PortfolioGame
  cardCode: string
  cardName: string
  setCode?: string | null
  cardNumber?: string | null
  rarity?: string | null
  language?: string | null
  imageUrl?: string | null
  variantKey?: string | null
  /** Only displayed, not saved. */
  variantLabel?: string | null
  /** The price of one raw card, as shown on the card's page. */
  suggestedReferencePhp?: number | null
  /**
   * Says where the suggested price comes from. It is saved as the price's source unless the user
   * edits the price.
   */
  suggestedReferenceSource?: 'verified_sale' | 'external' | null
}

/**
 * `as const` keeps the values as the literals "raw" and "graded", which the item type's state
 * requires.
 */
const ITEM_TYPES = [
  { value: 'raw', label: 'Raw Card' },
  { value: 'graded', label: 'Graded / Slab' },
] as const

const PREFILL_HINTS = {
  verified_sale: 'Prefilled from Holvane Verified Sale. Edit to override.',
  external: 'Prefilled from external market reference. Edit to override.',
}
const NO_PRICE_HINT = "Leave blank if you don't have a price yet — your card will still be tracked."

export function AddToPortfolioMultiModal({ card, onClose }: { card: PortfolioCard; onClose: () => void }) {
  // The three fields taken out here are not sent under their own names. Everything left in
  // `identity` goes into the request, so a new display-only field of `PortfolioCard` must be taken
  // out here too.
  const { variantLabel, suggestedReferencePhp, suggestedReferenceSource, ...identity } = card
  const [itemType, setItemType] = useState<'raw' | 'graded'>('raw')
  const [form, setForm] = useState(NEW_HOLDING)
  // Null means that the user hasn't touched the price, while an empty string means that they
  // cleared it.
  const [typedPrice, setTypedPrice] = useState<string | null>(null)
  const isSlab = itemType === 'graded'
  // Called for raw cards too, since React needs the same hooks on every render. `isSlab` tells it
  // which case applies.
  const slab = useSlabForm(card, isSlab)

  // A suggested price of 0 counts as no suggestion.
  const suggestion = toPesoText(suggestedReferencePhp || null)
  const suggestionSource = suggestedReferenceSource ?? 'external'
  // With a suggestion of "500", an untouched field sends 500 with the suggestion's source. Once
  // cleared, it stays empty and the source is "manual". With `||` in place of `??`, the suggestion
  // would come back as soon as the field was cleared.
  const priceText = typedPrice ?? suggestion

  const adding = useAddHolding({
    list: 'portfolio-multi',
    add: (data: z.input<typeof AddMultiHoldingInput>) => addMultiHolding({ data }),
    // The message follows the item that was saved, not the form's current choice.
    success: (added) =>
      added.itemType === 'graded' ? 'Graded card added to Portfolio' : 'Added to Portfolio',
    failure: 'Failed to add',
    onDone: onClose,
  })

  // The order of the spreads matters: for a slab, `slab.fields` comes last and replaces any
  // earlier field of the same name. For a raw card, spreading `false` adds nothing.
  const submit = () =>
    adding.mutate({
      ...identity,
      imageUrl: card.imageUrl || null,
      ...readHoldingForm(form),
      referencePricePhp: readPesos(priceText),
      referencePriceSource: typedPrice === null ? suggestionSource : 'manual',
      itemType,
      ...(isSlab && slab.fields),
    })

  // Shown for raw cards only. The typed price is in the dialog's state, so it is still there after
  // a switch to slab and back.
  const rawPriceField = (
    <PortfolioPrice
      label="Raw Reference Price (₱, per card — optional)"
      placeholder={suggestion ? undefined : 'No reference price yet'}
      hint={suggestion ? PREFILL_HINTS[suggestionSource] : NO_PRICE_HINT}
      value={priceText}
      onChange={setTypedPrice}
    />
  )
  return (
    <FormDialog
      title="Add to Portfolio"
      submitLabel="Add to Portfolio"
      savingLabel="Adding..."
      description="Track this card in your Holvane portfolio."
      onSubmit={submit}
      // A slab that is added before its price has loaded would be saved without one.
      canSubmit={!slab.isLookingUp}
      isSaving={adding.isPending}
      onClose={onClose}
    >
      <CardSummary picture={<Thumbnail src={card.imageUrl} />} name={card.cardName} code={card.cardCode}>
        <Badge tone="gold">{labelGame(card.game)}</Badge>
        {card.setCode && <Badge className="font-mono">{card.setCode}</Badge>}
        {card.rarity && <Badge>{card.rarity}</Badge>}
        {variantLabel && <Badge>{variantLabel}</Badge>}
      </CardSummary>
      <Field label="Item Type">
        <RadioCards
          className="grid-cols-2"
          options={ITEM_TYPES}
          value={itemType}
          onValueChange={setItemType}
        />
      </Field>
      <HoldingFields
        purpose="add"
        form={form}
        onChange={(change) => setForm({ ...form, ...change })}
        inPlaceOfCondition={isSlab && <CompanyField slab={slab} />}
        beforeCost={isSlab && <SlabFields slab={slab} />}
        afterCost={!isSlab && rawPriceField}
      />
    </FormDialog>
  )
}
