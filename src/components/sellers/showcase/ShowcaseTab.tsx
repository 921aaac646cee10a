/*
 * Loads a member's showcase and shows it as a hero for the featured item, a grid for the rest and
 * a sheet for the opened one. `editable` becomes an optional `onAdd` callback, whose presence
 * tells the parts below whether to show the owner's controls. The hero, grid and sheet all read
 * the same list, so a refetch updates them together.
 */
import { useQuery } from '@tanstack/react-query'
import { GemIcon, PlusIcon } from 'lucide-react'
import { useState } from 'react'
import { Button } from '@/components/ui/button'
import { EmptyState } from '@/components/ui/empty-state'
import { QueryError } from '@/components/ui/query-error'
import { Skeleton } from '@/components/ui/skeleton'
import { type ShowcaseItem, showcaseItemsQuery } from '@/lib/sellers/showcase/showcase-queries'
import { AddShowcaseDialog } from './AddShowcaseDialog'
import { FeaturedGrailHero } from './FeaturedGrailHero'
import { ShowcaseItemCard } from './ShowcaseItemCard'
import { ShowcaseItemSheet } from './ShowcaseItemSheet'

/**
 * Shared by the loading skeleton and the real grid, so that the columns don't shift when the data
 * arrives.
 */
const gridClass = 'grid grid-cols-2 gap-3 sm:grid-cols-3 lg:grid-cols-4'

/** The cards that a collector shows off, with controls that only their owner sees. */
export function ShowcaseTab({ userId, editable = false }: { userId: string; editable?: boolean }) {
  const { data: items, isPending, refetch } = useQuery(showcaseItemsQuery(userId))
  const [isAdding, setIsAdding] = useState(false)
  // Undefined when not editable; `EmptyVault` and `Vault` take a missing callback to mean
  // read-only.
  const onAdd = editable ? () => setIsAdding(true) : undefined

  if (isPending) {
    return (
      <div role="status" aria-label="Loading the showcase" className={gridClass}>
        {[1, 2, 3, 4].map((place) => (
          <Skeleton key={place} className="aspect-square rounded-md" />
        ))}
      </div>
    )
  }
  // Tests for missing data rather than for an error, so a failed background refetch keeps showing
  // the items already loaded.
  if (!items) return <QueryError onRetry={refetch} />
  // The dialog sits outside the choice between empty and filled, so it stays mounted when the
  // first card is added and `Vault` replaces `EmptyVault`.
  return (
    <>
      {items.length === 0 ? <EmptyVault onAdd={onAdd} /> : <Vault items={items} onAdd={onAdd} />}
      {editable && <AddShowcaseDialog userId={userId} open={isAdding} onOpenChange={setIsAdding} />}
    </>
  )
}

type OwnerProps = { onAdd: (() => void) | undefined }

function EmptyVault({ onAdd }: OwnerProps) {
  const action = onAdd && (
    <Button variant="main" onClick={onAdd}>
      Add first card
    </Button>
  )
  return (
    <EmptyState icon={GemIcon} title="Build your vault" action={action}>
      {onAdd
        ? 'Showcase your grails, favorites, and prized cards. This is your collector identity.'
        : "This collector hasn't added showcase items yet."}
    </EmptyState>
  )
}

function Vault({ items, onAdd }: OwnerProps & { items: ShowcaseItem[] }) {
  // Stores only the id, so that the open sheet shows the item of the refetched list.
  const [openedId, setOpenedId] = useState<string>()
  const open = (item: ShowcaseItem) => setOpenedId(item.id)
  // Relies on at most one featured item: the hero takes the first one found, while `others` leaves
  // out each featured item.
  const grail = items.find((item) => item.is_featured)
  const others = items.filter((item) => !item.is_featured)
  // The count includes the hero, so a grail and four others read "5 items". The heading appears
  // only when it has both a hero above it and a grid below.
  return (
    <div className="grid grid-cols-1 gap-3">
      {onAdd && (
        <div className="flex items-center justify-between gap-3">
          <p className="text-ink-soft text-sm">
            {items.length} {items.length === 1 ? 'item' : 'items'} in your showcase
          </p>
          <Button variant="ghost" size="sm" onClick={onAdd}>
            <PlusIcon aria-hidden />
            Add
          </Button>
        </div>
      )}
      {grail && <FeaturedGrailHero item={grail} onOpen={open} />}
      {grail && others.length > 0 && <h2 className="mt-2">The Collection</h2>}
      {others.length > 0 && (
        <ul className={gridClass}>
          {others.map((item) => (
            <li key={item.id} className="min-w-0">
              <ShowcaseItemCard item={item} onOpen={open} />
            </li>
          ))}
        </ul>
      )}
      <ShowcaseItemSheet
        item={items.find(({ id }) => id === openedId)}
        editable={Boolean(onAdd)}
        onClose={() => setOpenedId(undefined)}
      />
    </div>
  )
}
