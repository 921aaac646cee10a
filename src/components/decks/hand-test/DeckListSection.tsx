/*
 * Lets the user type or paste a deck list for the hand tester, and shows what was understood of
 * it. The text goes to the tester, which returns the parsed cards, the unclear lines and the
 * lookup results drawn here. Saving, copying, clearing and loading also run through the tester.
 * Only the visibility of the save dialog and of the recent decks is kept locally.
 */
import { CopyIcon, DatabaseIcon, EraserIcon, HistoryIcon, SaveIcon } from 'lucide-react'
import { useState } from 'react'
import { Button } from '@/components/ui/button'
import { Notice } from '@/components/ui/notice'
import { Section } from '@/components/ui/section'
import { Spinner } from '@/components/ui/spinner'
import { Textarea } from '@/components/ui/textarea'
import { cn } from '@/lib/base/cn'
import { toast } from '@/lib/base/toast'
import { findSizeWarning, needsCodeTip } from '@/lib/decks/hand-test/list-checks'
import type { HandTester } from '@/lib/decks/hand-test/use-hand-tester'
import { UnclearLines } from '../UnclearLines'
import { RecentDecks } from './RecentDecks'
import { DbStatusPill, ResolutionTable } from './ResolutionReport'
import { SaveDeckDialog } from './SaveDeckDialog'

/**
 * The code lookup, its status and its result table appear only for One Piece. For other games the
 * list is still parsed, counted and saved in the same way.
 */
export function DeckListSection({ tester }: { tester: HandTester }) {
  // Opened through openSaveDialog below, and closed by the dialog itself through onOpenChange.
  const [isSaving, setSaving] = useState(false)
  const [showsSaved, setShowsSaved] = useState(false)
  const { resolution } = tester
  // One number feeds the heading, the size warning and the check before saving, so these three
  // can't disagree. Lines that weren't understood are kept apart in parsed.unclear and don't
  // count.
  const total = tester.parsed.cards.length
  // An empty result means the size is fine. Otherwise the text is shown as a notice and the total
  // changes color, but saving stays possible.
  const warning = findSizeWarning(total)
  const isOnePiece = tester.tcg === 'onepiece'
  // Disables the button while a search is running, so a second one can't be started from here, and
  // swaps its icon for a spinner.
  const isSearching = resolution.status === 'searching'

  // Stops an empty list before the dialog opens: 0 cards gives the error toast, 1 or more opens
  // it. The button itself stays enabled, so the user learns why nothing was saved.
  function openSaveDialog() {
    if (total === 0) toast.error('Add cards before saving.')
    else setSaving(true)
  }

  return (
    <Section
      title="Deck List"
      action={
        <>
          Total <span className={cn('price text-lg', warning ? 'text-warn' : 'text-gold')}>{total}</span>
        </>
      }
    >
      <div className="flex flex-col gap-2.5">
        <p className="-mt-2 text-ink-faint text-xs">
          Example: <code>4 OP05-106</code>, <code>4 OP11-106</code>, <code>2 EB03-056</code>
        </p>
        <Textarea
          data-autosaved
          aria-label="Deck list"
          rows={5}
          spellCheck={false}
          className="max-h-56 font-mono"
          placeholder={'4 OP15-098\n4 OP05-106\n4 OP11-106\n2 EB03-056'}
          value={tester.deckList}
          onChange={(event) => tester.setDeckList(event.target.value)}
        />
        {warning && <Notice tone="warn">{warning}</Notice>}
        <UnclearLines lines={tester.parsed.unclear} />
        {needsCodeTip(tester.tcg, tester.parsed) && (
          <Notice>
            Tip: official card codes (e.g. <code>OP05-106</code>) improve match accuracy.
          </Notice>
        )}
        <div className="flex flex-wrap gap-2 max-sm:*:grow">
          <Button size="sm" onClick={tester.copyList}>
            <CopyIcon aria-hidden /> Copy
          </Button>
          <Button size="sm" onClick={openSaveDialog}>
            <SaveIcon aria-hidden /> Save
          </Button>
          <Button size="sm" aria-expanded={showsSaved} onClick={() => setShowsSaved(!showsSaved)}>
            <HistoryIcon aria-hidden /> Recent ({tester.savedDecks.length})
          </Button>
          {isOnePiece && (
            <Button size="sm" disabled={isSearching} onClick={resolution.resolveFromDb}>
              {isSearching ? <Spinner /> : <DatabaseIcon aria-hidden />} Resolve from DB
            </Button>
          )}
          <Button size="sm" onClick={tester.clearDeck}>
            <EraserIcon aria-hidden /> Clear
          </Button>
        </div>
        {isOnePiece && <DbStatusPill status={resolution.status} lookups={resolution.lookups} />}
        {isOnePiece && (
          <ResolutionTable status={resolution.status} lookups={resolution.lookups} tags={tester.tags} />
        )}
        {showsSaved && (
          <RecentDecks
            decks={tester.savedDecks}
            onDelete={tester.deleteSaved}
            onLoad={(deck) => {
              // Puts the saved deck into the tester; the text field follows, since its value is
              // read from tester.deckList.
              tester.loadDeck(deck)
              // Folds the recent decks away after a choice. Deleting one leaves them open, so
              // several can be removed in a row.
              setShowsSaved(false)
            }}
          />
        )}
      </div>
      <SaveDeckDialog open={isSaving} onOpenChange={setSaving} onSave={tester.commitSave} />
    </Section>
  )
}
