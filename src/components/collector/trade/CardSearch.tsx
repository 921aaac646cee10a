import { SearchIcon } from 'lucide-react'
import { useState } from 'react'
import { Picture } from '@/components/catalogue/card-database/Picture'
import { Field } from '@/components/ui/field'
import { Input } from '@/components/ui/input'
import { Spinner } from '@/components/ui/spinner'
import type { ItemEditing, TradeCardHit } from '@/lib/collector/trade/trade-item'
import { useCardSearch } from '@/lib/collector/trade/trade-lookups'

const PLACEHOLDERS = {
  pokemon: 'Card name or number (e.g. Pikachu, 087, 087/086)',
  one_piece: 'Card name or code (e.g. OP13-118, Luffy)',
  gundam: 'Card code or JP name',
  riftbound: 'Card name or code',
}

export function CardSearch({ item, onChange }: ItemEditing) {
  const [text, setText] = useState('')
  const { hits, isSearching } = useCardSearch(item, text)

  function choose(card: TradeCardHit) {
    onChange({ card, manualName: card.name, language: card.language_hint })
    setText('')
  }

  return (
    <div className="grid grid-cols-1 gap-2">
      <Field label={<>Search card {item.card && <span className="text-good">✓ selected</span>}</>}>
        <Input
          type="search"
          autoComplete="off"
          maxLength={120}
          placeholder={item.card ? `${item.card.name} — type to change` : PLACEHOLDERS[item.game]}
          value={text}
          onChange={(event) => setText(event.target.value)}
          trailing={isSearching && <Spinner />}
        />
      </Field>
      {hits.length > 0 && (
        <ul aria-label="Matching cards" className="max-h-72 overflow-y-auto rounded-md bg-raised">
          {hits.map((hit) => (
            <li key={`${hit.card_id} ${hit.variant_key} ${hit.image_url}`}>
              <Hit hit={hit} onChoose={() => choose(hit)} />
            </li>
          ))}
        </ul>
      )}
      {!item.card && (
        <Input
          aria-label="Item label"
          placeholder="Or enter a label for this item (manual)"
          value={item.manualName}
          onChange={(event) => onChange({ manualName: event.target.value })}
        />
      )}
    </div>
  )
}

function Hit({ hit, onChoose }: { hit: TradeCardHit; onChoose: () => void }) {
  const facts = [hit.number_label ?? hit.code, hit.set_code, hit.rarity, hit.language_hint]
  return (
    <button
      type="button"
      className="flex w-full items-center gap-3 p-2 text-start outline-offset-[-2px] hover:bg-ink/6"
      onClick={onChoose}
    >
      <Thumbnail src={hit.image_url} />
      <span className="min-w-0">
        <span className="block truncate font-semibold text-md">{hit.name}</span>
        <span className="block text-ink-soft text-xs">{facts.filter(Boolean).join(' · ')}</span>
        {hit.variant_label && <span className="block text-gold-light text-xs">{hit.variant_label}</span>}
      </span>
    </button>
  )
}

export function Thumbnail({ src }: { src: string | null | undefined }) {
  return (
    <span className="grid h-14 w-10 shrink-0 place-items-center overflow-hidden rounded-sm bg-ink/8">
      <Picture
        src={src}
        alt=""
        fallback={<SearchIcon aria-hidden className="size-4 text-ink-faint" />}
        className="size-full object-contain"
      />
    </span>
  )
}
