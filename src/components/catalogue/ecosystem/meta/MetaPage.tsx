/*
 * Lays out the meta page around a single snapshot query. The sections for archetypes, cards and
 * recent decks get the whole query result, so that each can handle loading by itself, while
 * MetaInsights gets just its list, empty until data arrives. If the query fails with nothing to
 * show, one error with a retry replaces all four.
 */
import { useQuery } from '@tanstack/react-query'
import { SparklesIcon } from 'lucide-react'
import { QueryError } from '@/components/ui/query-error'
import { metaSnapshotQuery } from '@/lib/catalogue/ecosystem/ecosystem-queries'
import { SourceNote } from '../EcoSection'
import { Tag, Tags } from '../Tag'
import { MetaInsights } from './MetaInsights'
import { MostUsedCards } from './MostUsedCards'
import { RecentDecks } from './RecentDecks'
import { TopArchetypes } from './TopArchetypes'

export function MetaPage() {
  const snapshot = useQuery(metaSnapshotQuery())
  // An error alone is not enough: after a failed refetch the older data is still there, and the
  // sections go on showing it. The deck count is left out on failure, and reads 0 during the first
  // load.
  const hasFailed = snapshot.isError && !snapshot.data
  return (
    <>
      <header className="grid gap-2">
        <p className="flex items-center gap-1.5 font-medium text-ink-soft text-sm">
          <SparklesIcon aria-hidden className="size-4" />
          Holvane Meta
        </p>
        <h1>What's actually being played on Holvane?</h1>
        <p className="text-ink-soft">
          Real signals derived from{' '}
          {!hasFailed && <strong className="text-ink">{snapshot.data?.decks.length ?? 0}</strong>} public
          decks in the Holvane ecosystem and the official card database.
        </p>
        <Tags>
          <Tag tone="rising">Public decks</Tag>
          <Tag tone="staple">Bandai card data</Tag>
          <Tag>Verified sales</Tag>
        </Tags>
      </header>
      {hasFailed ? (
        <div className="mt-8">
          <QueryError onRetry={snapshot.refetch} />
        </div>
      ) : (
        <>
          <TopArchetypes snapshot={snapshot} />
          <MostUsedCards snapshot={snapshot} />
          <RecentDecks snapshot={snapshot} />
          <MetaInsights insights={snapshot.data?.insights ?? []} />
        </>
      )}
      <SourceNote>
        Signals derived from real public Holvane decks, the official Bandai card database, and verified
        marketplace activity.
      </SourceNote>
    </>
  )
}
