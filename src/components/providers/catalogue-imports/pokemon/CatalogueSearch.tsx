/*
 * Searches the imported cards of one language by text, set, rarity and type, and lists the matches
 * in a table. Each change of a filter gives the search query new input, and the rarity and type
 * choices are in turn derived from the cards it finds. For Japanese, the table gets a column of
 * aliases whose button opens AliasDialog for that row. While the catalogue has no cards, the
 * search is disabled and an empty table stands in for its result.
 */
import { useQuery } from '@tanstack/react-query'
import { useState } from 'react'
import { CardTable } from '@/components/providers/CardTable'
import type { Column } from '@/components/providers/ColumnTable'
import { ConsoleCard } from '@/components/providers/ConsoleCard'
import { CardThumbnail, NameWithId } from '@/components/providers/cells'
import { Loaded } from '@/components/providers/Loaded'
import { Badge } from '@/components/ui/badge'
import { Button } from '@/components/ui/button'
import { SearchInput } from '@/components/ui/search-input'
import { Select } from '@/components/ui/select'
import { resolveCardImage } from '@/lib/catalogue/cards/card-images'
import {
  type CardFilters,
  cardSearchQuery,
  catalogueSetsQuery,
} from '@/lib/providers/catalogue-imports/pokemon/pokemon-catalogue-queries'
import type { FoundPokemonCard } from '@/lib/providers/catalogue-imports/pokemon/pokemon-lists.server'
import type { CatalogueLanguage } from '@/lib/providers/catalogue-imports/pokemon/pokemon-schemas'
import { AliasDialog } from './AliasDialog'
import { KeptChoice } from './KeptChoice'

/**
 * Columns that need no state of the component. The aliases column is built inside it, because its
 * button sets the edited card.
 */
const COLUMNS: Column<FoundPokemonCard>[] = [
  {
    title: 'Picture',
    hidesTitle: true,
    // The small picture has to come after the spread, to replace any image_url the card itself
    // has.
    cell: (card) => (
      <CardThumbnail src={resolveCardImage({ ...card, image_url: card.image_small_url })} alt={card.name} />
    ),
  },
  { title: 'Card', kind: 'prose', cell: (card) => <NameWithId name={card.name} id={card.card_id} /> },
  { title: 'Set', kind: 'prose', cell: (card) => card.set_name ?? card.set_id },
  { title: '#', cell: (card) => card.number ?? '—' },
  { title: 'Rarity', kind: 'prose', cell: (card) => (card.rarity ? <Badge>{card.rarity}</Badge> : '—') },
  { title: 'Type', cell: (card) => card.types.join(', ') || '—' },
]

/**
 * Turns values into select options, without duplicates, nulls and empty strings, in sorted order.
 * For example, ['Rare', null, 'Common', 'Rare'] gives Common and Rare. The result maps each value
 * to itself, so that it has the same shape as the map of set ids to names.
 */
const asOptions = (values: (string | null)[]) =>
  new Map(
    [...new Set(values)]
      .flatMap((value) => value || [])
      .sort()
      .map((value) => [value, value]),
  )

export function CatalogueSearch({ language, hasCards }: { language: CatalogueLanguage; hasCards: boolean }) {
  const [filters, setFilters] = useState<CardFilters>({ text: '', setId: '', rarity: '', type: '' })
  // The card whose aliases are being edited. AliasDialog is mounted only while there is one, so
  // each opening starts with the aliases of the clicked row.
  const [edited, setEdited] = useState<FoundPokemonCard>()
  const { data: sets = [] } = useQuery(catalogueSetsQuery(language))
  // The enabled option follows the spread, so that it wins over one from cardSearchQuery.
  const search = useQuery({ ...cardSearchQuery(language, filters), enabled: hasCards })
  // Loaded renders nothing for a disabled query without data, so this case gets the empty table
  // directly. The refresh button can fetch even while the query is disabled. Once that fetch ends,
  // isFetched is true and the result or error goes through Loaded.
  const isIdle = !hasCards && !search.isFetched
  const cards = (!isIdle && search.data) || []

  // The names match the keys of CardFilters, and "as const" keeps them literal so that they can
  // index the filters. Rarities and types come from the current result only, so picking one can
  // shrink its own list. KeptChoice still shows a choice that has dropped out, such as when a
  // search finds no cards.
  const selects = [
    {
      name: 'setId',
      label: 'Set',
      any: 'All sets',
      options: new Map(sets.map((set) => [set.set_id, set.name])),
    },
    {
      name: 'rarity',
      label: 'Rarity',
      any: 'Any rarity',
      options: asOptions(cards.map((card) => card.rarity)),
    },
    { name: 'type', label: 'Type', any: 'Any type', options: asOptions(cards.flatMap((card) => card.types)) },
  ] as const
  const aliases: Column<FoundPokemonCard> = {
    title: 'Aliases',
    kind: 'controls',
    cell: (card) => (
      <div className="flex items-center justify-between gap-2 whitespace-normal">
        {card.search_aliases.join(', ') || '—'}
        <Button size="sm" onClick={() => setEdited(card)}>
          Edit
        </Button>
      </div>
    ),
  }
  // Built once for both the idle and the loaded case. It takes its rows from cards, which is why
  // the function given to Loaded ignores its argument.
  const table = (
    <CardTable
      label="Cards"
      columns={language === 'jp' ? [...COLUMNS, aliases] : COLUMNS}
      headColumns={2}
      rows={cards}
      keyOf={(card) => card.card_id}
      empty="No cards."
    />
  )

  return (
    <ConsoleCard title="Search Pokémon Cards" refreshes={search}>
      <div className="grid grid-cols-1 gap-2 min-[22.5rem]:grid-cols-2 sm:grid-cols-3">
        <SearchInput
          aria-label="Search cards"
          placeholder="Charizard · sv3 · 151 · SAR · ex"
          className="col-span-full"
          maxLength={120}
          value={filters.text}
          onValueChange={(text) => setFilters({ ...filters, text })}
        />
        {selects.map(({ name, label, any, options }) => (
          <Select
            key={name}
            aria-label={label}
            className={name === 'setId' ? 'max-sm:col-span-full' : undefined}
            value={filters[name]}
            onChange={(event) => setFilters({ ...filters, [name]: event.target.value })}
          >
            <option value="">{any}</option>
            <KeptChoice value={filters[name]} among={[...options.keys()]} />
            {[...options].map(([value, text]) => (
              <option key={value} value={value}>
                {text}
              </option>
            ))}
          </Select>
        ))}
      </div>
      {isIdle ? table : <Loaded query={search}>{() => table}</Loaded>}
      {edited && <AliasDialog card={edited} onClose={() => setEdited(undefined)} />}
    </ConsoleCard>
  )
}
