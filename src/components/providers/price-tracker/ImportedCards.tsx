/*
 * Lists cards already imported from the price provider, filtered by set id and name. The two
 * filter texts are local state and feed the query. Each row offers two ways to take its id
 * further: copying it to the clipboard, or handing it to the parent through onUse so that the
 * single card operations can work on it.
 */
import { useQuery } from '@tanstack/react-query'
import { useState } from 'react'
import { Button } from '@/components/ui/button'
import { Input } from '@/components/ui/input'
import { toast } from '@/lib/base/toast'
import { pptCardsQuery } from '@/lib/providers/price-tracker/ppt-queries'
import { CardTable } from '../CardTable'
import { ConsoleCard } from '../ConsoleCard'
import { Code } from '../cells'
import { Loaded } from '../Loaded'

/**
 * Reports its result by toast and handles its own failure, so the click handler can call it
 * without awaiting it.
 */
async function copyId(id: string) {
  try {
    // The await matters: success is announced only after the write has finished, and a rejected
    // write lands in the catch. So does the TypeError thrown where the browser offers no
    // navigator.clipboard, as on pages without a secure context.
    await navigator.clipboard.writeText(id)
    toast.success(`Copied ${id}`)
  } catch {
    toast.error('Could not copy')
  }
}

export function ImportedCards({ onUse }: { onUse: (cardId: string) => void }) {
  const [setId, setSetId] = useState('')
  const [search, setSearch] = useState('')
  // Both filters go in on every render, so each keystroke builds new query options. Empty texts
  // are the starting state.
  const cards = useQuery(pptCardsQuery(setId, search))

  // Only passes the id up and confirms it. No sync starts here, and the user stays on this tab, so
  // the toast says where the id went.
  function loadId(cardId: string) {
    onUse(cardId)
    toast.success('Loaded into Single Card Operations')
  }

  // The count in the title is the number of rows this query returned, so it follows the filters,
  // and it reads 0 until data arrives. Dashes come from ??, which replaces only null and
  // undefined: a raw_price of 0 still shows as 0.
  return (
    <ConsoleCard title={`Imported Cards (${cards.data?.length ?? 0})`}>
      <div className="grid grid-cols-1 gap-2 md:grid-cols-2">
        <Input
          aria-label="Set"
          placeholder="Filter by provider_set_id"
          value={setId}
          onChange={(event) => setSetId(event.target.value)}
        />
        <Input
          aria-label="Name"
          placeholder="Search name"
          value={search}
          onChange={(event) => setSearch(event.target.value)}
        />
      </div>
      <Loaded query={cards}>
        {(rows) => (
          <CardTable
            headColumns={2}
            label="Cards"
            rows={rows}
            keyOf={(card) => card.provider_card_id}
            empty="No imported cards yet."
            columns={[
              {
                title: 'provider_card_id',
                cell: ({ provider_card_id: id }) => (
                  <Button size="sm" variant="quiet" title="Copy provider_card_id" onClick={() => copyId(id)}>
                    <Code>{id}</Code>
                  </Button>
                ),
              },
              { title: 'Name', kind: 'prose', cell: (card) => card.name ?? '—' },
              { title: 'Number', cell: (card) => card.number ?? '—' },
              { title: 'Rarity', cell: (card) => card.rarity ?? '—' },
              { title: 'raw_price', kind: 'figure', cell: (card) => card.raw_price ?? '—' },
              { title: 'tcgPlayerId', cell: (card) => card.tcg_player_id ?? '—' },
              { title: 'cardId', cell: (card) => card.card_id ?? '—' },
              { title: 'raw.id', cell: (card) => card.raw_id ?? '—' },
              { title: 'Image', cell: (card) => <ImageLink url={card.image_url} /> },
              {
                title: 'Use',
                kind: 'controls',
                cell: (card) => (
                  <Button size="sm" onClick={() => loadId(card.provider_card_id)}>
                    Use ID
                  </Button>
                ),
              },
            ]}
          />
        )}
      </Loaded>
    </ConsoleCard>
  )
}

/** A link to a card's picture. The URL comes from the provider, so only a web URL becomes a link. */
function ImageLink({ url }: { url: string | null }) {
  if (!url || !/^https?:\/\//i.test(url)) return '—'
  return (
    <a href={url} target="_blank" rel="noreferrer" className="touch-target text-gold underline">
      view
    </a>
  )
}
