/*
 * Loads the decks of one library source, starting with the starter decks, and offers them all to
 * an audit as its options. Choosing another source changes the argument of useDeckLibrary, and the
 * new decks flow through AuditPanel to the audit. The panel is not ready while the list is empty.
 * On an error the status text is dropped, because the retry message beside the selector takes its
 * place.
 */
import { useState } from 'react'
import { Choice, choicesClass, LIBRARY_SOURCES } from '@/components/audits/frame/Choice'
import { QueryError } from '@/components/ui/query-error'
import type { Audit } from '@/lib/audits/frame/audit'
import { DECK_SOURCES, type SelectedDeck } from '@/lib/audits/simulation-integrity/deck-selection'
import type { LibrarySource } from '@/lib/decks/library/library-deck'
import { useDeckLibrary } from '@/lib/decks/library/use-deck-library'
import { AuditPanel } from './AuditPanel'

/** The panel of an audit that covers every deck of one source. */
export function SourceAuditPanel(props: { audit: Audit<SelectedDeck[]>; intro: string; unit: string }) {
  const [source, setSource] = useState<LibrarySource>('starter')
  const { decks, loading, error, retry } = useDeckLibrary(source)
  return (
    <AuditPanel
      {...props}
      options={decks.map((deck) => ({ deck, sourceLabel: DECK_SOURCES[source].label }))}
      isReady={decks.length > 0}
      status={loading ? 'Loading decks…' : error ? undefined : `${decks.length} deck(s) available`}
    >
      {() => (
        <div className={choicesClass}>
          <Choice label="Deck Source" value={source} options={LIBRARY_SOURCES} onChange={setSource} />
          {error && <QueryError compact replacesRouteContent={false} onRetry={retry} />}
        </div>
      )}
    </AuditPanel>
  )
}
