/*
 * Shows the state of the working deck in two panels, one for its Leader and one for the rule
 * check, with notices above them when something has to be done first. Everything is read from the
 * builder: the deck itself, the counts in stats and the verdict in validation. Nothing is computed
 * into local state, so the panels follow each edit as the builder passes new values down.
 */
import { Badge } from '@/components/ui/badge'
import { Button } from '@/components/ui/button'
import { Definition, DefinitionList } from '@/components/ui/definition-list'
import { Notice } from '@/components/ui/notice'
import { Panel } from '@/components/ui/panel'
import type { DeckBuilder } from '@/lib/decks/builder/use-deck-builder'
import { cardColors, MAX_MAIN_DECK } from '@/lib/decks/deck'
import { LeaderThumb } from '../CardThumb'
import { ColorChips } from '../ColorChips'
import { IssueList } from '../IssueList'

/**
 * Maps a validation status to a badge color. It is indexed directly with validation.status and has
 * no fallback, so a new status needs an entry here. The const assertion keeps the tones as literal
 * types instead of plain strings.
 */
const STATUS_TONES = { Legal: 'good', 'Needs Fixing': 'warn', Incomplete: 'neutral' } as const

/** The deck's Leader, and whether the deck complies with the rules. */
export function DeckChecks({ builder }: { builder: DeckBuilder }) {
  // The two notices are independent and can appear together: unreadList is list text still waiting
  // to be turned into cards, and a deck in that state may also lack a Leader. Reading the list
  // goes through the import flow of the builder, with the text passed along.
  const { leader, unreadList } = builder.deck
  return (
    <div className="mt-3 grid gap-3 md:grid-cols-2">
      {unreadList && (
        <Notice className="md:col-span-2">
          This deck's list hasn't been matched to cards yet. Saving keeps it.{' '}
          <button type="button" className="link" onClick={() => builder.listImport.readOwnList(unreadList)}>
            Read the list
          </button>
        </Notice>
      )}
      {!leader && (
        <Notice tone="warn" className="md:col-span-2">
          <p className="font-semibold">Choose a Leader to unlock color validation.</p>
          <p className="text-ink-soft">
            One Piece deck legality depends on Leader color. Set a Leader first, then your main deck cards
            will be checked against it.
          </p>
        </Notice>
      )}
      <LeaderPanel builder={builder} />
      <ValidationPanel builder={builder} />
    </div>
  )
}

/**
 * Shows the Leader with a button to remove it, or a hint on how to set one. Removal is sent as an
 * edit, and the panel switches to the hint once the builder passes down a deck whose leader is
 * empty.
 */
function LeaderPanel({ builder: { deck, edit } }: { builder: DeckBuilder }) {
  const { leader } = deck
  return (
    <Panel asChild>
      <section aria-label="Leader">
        <h2>Leader</h2>
        <div className="mt-2.5 flex items-center gap-3">
          <LeaderThumb leader={leader} large />
          {leader ? (
            <>
              <div className="min-w-0 flex-1">
                <p className="font-semibold">{leader.name}</p>
                <p className="text-ink-faint text-xs">{leader.cardCode}</p>
                <ColorChips colors={cardColors(leader)} className="mt-1.5" />
              </div>
              <Button size="sm" onClick={() => edit({ type: 'removeLeader' })}>
                Remove
              </Button>
            </>
          ) : (
            <p className="text-ink-soft text-md">No Leader yet. Search a Leader card and tap “Set Leader”.</p>
          )}
        </div>
      </section>
    </Panel>
  )
}

/**
 * Combines two sources: the badge and the issue list come from validation, while the rows are
 * colored here from the deck and its stats. A change to the rules in one place therefore doesn't
 * carry over to the other by itself.
 */
function ValidationPanel({ builder: { deck, stats, validation } }: { builder: DeckBuilder }) {
  // The total is good only when it equals MAX_MAIN_DECK exactly, so one card too few and one card
  // too many are both shown as a warning. The Unknown row appears only above 0, unlike the other
  // kinds, which show their zeros.
  const { total, counts } = stats
  return (
    <Panel asChild>
      <section aria-label="Validation">
        <div className="mb-2.5 flex items-center justify-between">
          <h2>Validation</h2>
          <Badge role="status" tone={STATUS_TONES[validation.status]} className="text-xs">
            {validation.status}
          </Badge>
        </div>
        <DefinitionList className="gap-1 tabular-nums">
          <Definition term="Leader">
            <span className={deck.leader ? 'text-good' : 'text-warn'}>
              {deck.leader ? 'Selected' : 'Missing'}
            </span>
          </Definition>
          <Definition term="Main deck">
            <span className={total === MAX_MAIN_DECK ? 'text-good' : 'text-warn'}>
              {total} / {MAX_MAIN_DECK}
            </span>
          </Definition>
          <Definition term="Characters">{counts.Character}</Definition>
          <Definition term="Events">{counts.Event}</Definition>
          <Definition term="Stages">{counts.Stage}</Definition>
          {counts.Unknown > 0 && (
            <Definition term="Unknown">
              <span className="text-warn">{counts.Unknown}</span>
            </Definition>
          )}
        </DefinitionList>
        <IssueList issues={validation.issues} />
      </section>
    </Panel>
  )
}
