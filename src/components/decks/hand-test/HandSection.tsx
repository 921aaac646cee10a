/*
 * Lets the user draw and change a test hand, and shows the result as counters, a verdict and a
 * grid of card tiles. The hand, deck and turn live in `tester.hands`; the buttons call its
 * methods, and the new state returns through the `tester` prop. The one piece of state kept here
 * is the name of the card whose dialog is open. Tiles and dialog get their data from the same
 * `describe` helper, so a changed tag shows in both.
 */
import { LayersIcon } from 'lucide-react'
import { useRef, useState } from 'react'
import { flushSync } from 'react-dom'
import { Button } from '@/components/ui/button'
import { EmptyLine } from '@/components/ui/empty-line'
import { Section } from '@/components/ui/section'
import { ownValue } from '@/lib/base/own-keys'
import { effectiveTags } from '@/lib/decks/hand-test/card-tags'
import type { HandTester } from '@/lib/decks/hand-test/use-hand-tester'
import { Stats } from '../Stats'
import { HandCardDialog } from './HandCardDialog'
import { PlaceholderCard } from './PlaceholderCard'
import { VerdictBanner } from './VerdictBanner'

export function HandSection({ tester }: { tester: HandTester }) {
  // Stores the name and not the card data, so tags and lookup are worked out again on each render
  // and the open dialog follows a toggle. Copies of a card share a name, so they also share their
  // tags.
  const [openedName, setOpenedName] = useState<string | null>(null)
  const { hands } = tester
  const { hand } = hands
  // Null while the hand is empty, because the list is then replaced by a hint.
  const cards = useRef<HTMLUListElement>(null)
  const describe = (name: string) => ({
    name,
    tags: effectiveTags(name, tester.tags),
    lookup: ownValue(tester.resolution.lookups, name),
  })

  // Scrolls to the cards, since on a phone they are below the buttons and out of sight.
  function drawAndShow() {
    // React must commit the new hand before the next line runs. Otherwise the first draw would
    // find no list in the ref, and a later one could scroll to the list that is about to be
    // replaced.
    flushSync(hands.drawHand)
    cards.current?.scrollIntoView({ block: 'nearest' })
  }

  // The list is keyed by `hands.tally.hands`, so a change of that count mounts new tiles and plays
  // their deal-in animation again. While the count stays the same, existing tiles stay mounted and
  // an added card animates alone.
  return (
    <>
      <Stats
        className="mt-5 grid-cols-3"
        stats={[
          ['Hand', hand.length],
          ['Deck', hands.remaining.length],
          ['Turn', hands.turn],
        ]}
      />
      <div className="mt-2.5 flex flex-wrap gap-2 *:grow *:px-3">
        <Button variant="main" className="max-sm:w-full" onClick={drawAndShow}>
          <LayersIcon aria-hidden /> Draw Opening Hand
        </Button>
        <Button onClick={hands.mulligan}>Mulligan</Button>
        <Button onClick={hands.nextTurnDraw}>Next Turn Draw</Button>
        <Button onClick={hands.reshuffle}>Reset</Button>
      </div>
      {hands.evaluation && <VerdictBanner result={hands.evaluation} />}
      <Section title="Current Hand">
        {hand.length === 0 ? (
          <EmptyLine>
            No hand drawn yet. Paste a deck and tap <strong className="text-ink">Draw Opening Hand</strong>.
          </EmptyLine>
        ) : (
          <ul key={hands.tally.hands} ref={cards} className="grid grid-cols-3 gap-3 px-1 pt-1 sm:grid-cols-5">
            {hand.map((name, index) => (
              // biome-ignore lint/suspicious/noArrayIndexKey: copies share a name, and a hand only grows at its end
              <li key={index}>
                <PlaceholderCard
                  {...describe(name)}
                  index={index}
                  total={hand.length}
                  onTagClick={() => setOpenedName(name)}
                />
              </li>
            ))}
          </ul>
        )}
      </Section>
      {openedName !== null && (
        <HandCardDialog
          {...describe(openedName)}
          tcg={tester.tcg}
          onToggleTag={(tag) => tester.toggleTag(openedName, tag)}
          onClose={() => setOpenedName(null)}
        />
      )}
    </>
  )
}
