import { PokemonVariantSelector } from '@/components/catalogue/pokemon/PokemonVariantSelector'
import { OfficialCardPicker } from '@/components/listings/card-picker/OfficialCardPicker'
import { SelectedCardPreview } from '@/components/listings/card-picker/SelectedCardPreview'
import { cardHubHref } from '@/lib/listings/card-picker/card-texts'
import { clearCard, pickCard, pickVariant } from '@/lib/listings/sell/sell-form'
import type { SellFormState } from '@/lib/listings/sell/use-sell-form'
import { CardReference } from './CardReference'

type OfficialCardFieldsProps = {
  sell: SellFormState
  /** The name of the item in the reminder to choose a card. */
  itemName: string
}

/** The official card of a single or a slab, its print, and what it is worth. */
export function OfficialCardFields({ sell, itemName }: OfficialCardFieldsProps) {
  const { form, change } = sell
  const { game, card } = form
  const clear = () => change(clearCard)
  return (
    <>
      <OfficialCardPicker
        game={game}
        language={form.language}
        initialQuery={form.title}
        selectedCode={card?.code ?? null}
        onPick={(picked) => change((form) => pickCard(form, picked))}
        onClear={clear}
      />
      {card ? (
        <>
          <SelectedCardPreview
            image={card.image_url ?? null}
            name={card.name}
            set={form.setName}
            number={form.cardNumber}
            rarity={form.rarity}
            hubHref={cardHubHref(game, card.code)}
            onChange={clear}
          />
          {game === 'pokemon' && (
            <PokemonVariantSelector
              cardId={card.code}
              value={card.variantKey ?? null}
              onChange={(variantKey, isOnly) => change((form) => pickVariant(form, variantKey, isOnly))}
            />
          )}
          <CardReference sell={sell} />
        </>
      ) : (
        <p className="text-bad text-sm">Selecting a card is required for {itemName}.</p>
      )}
    </>
  )
}
