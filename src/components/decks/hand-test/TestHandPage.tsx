/*
 * Puts together the hand test page: game choice, deck list, current hand, auto test and session
 * figures. `useHandTester` is called once here, and its result is passed down, so the sections
 * work on the same deck, tags and hands. The two report sections get just `tester.hands`, as they
 * need nothing else.
 */
import { ToolHeader } from '@/components/collector/tools/ToolHeader'
import { ChipRow } from '@/components/ui/chip-row'
import { ACTIVE_TCGS, TCG_LABEL } from '@/lib/decks/hand-test/games'
import type { TcgId } from '@/lib/decks/hand-test/hand-evaluation'
import { useHandTester } from '@/lib/decks/hand-test/use-hand-tester'
import { GameChip } from '../GameChip'
import { DeckListSection } from './DeckListSection'
import { HandSection } from './HandSection'
import { AutoTestSection, SessionSection } from './TestReports'

export function TestHandPage() {
  const tester = useHandTester()
  return (
    <>
      <ToolHeader title="Deck Test Hand Simulator" badge="Smart">
        Per-TCG heuristics, hand verdicts, and auto-test mode for serious players.
      </ToolHeader>
      <GameChips chosen={tester.tcg} onSelect={tester.selectTcg} />
      <DeckListSection tester={tester} />
      <HandSection tester={tester} />
      <AutoTestSection hands={tester.hands} />
      <SessionSection hands={tester.hands} />
      <p className="mt-6 text-center text-ink-faint text-xs">
        Local-only simulator. Decks and tags are saved on this device.
      </p>
    </>
  )
}

/**
 * Chips appear in the key order of `TCG_LABEL`, and games missing from `ACTIVE_TCGS` are shown
 * too, marked as inactive. The cast is needed because `Object.keys` returns plain strings. Each
 * chip gets a click handler whether or not it is active, so `GameChip` decides how an inactive one
 * responds.
 */
function GameChips({ chosen, onSelect }: { chosen: string; onSelect: (game: TcgId) => void }) {
  return (
    <>
      <p className="flex justify-between text-ink-faint text-xs">
        <span className="font-semibold tracking-wider">TCG</span>
        <span>Pokémon · MTG · Lorcana coming soon</span>
      </p>
      <ChipRow wrap aria-label="TCG" className="mt-2">
        {(Object.keys(TCG_LABEL) as TcgId[]).map((game) => (
          <GameChip
            key={game}
            label={TCG_LABEL[game]}
            isChosen={game === chosen}
            isActive={ACTIVE_TCGS.includes(game)}
            onClick={() => onSelect(game)}
          />
        ))}
      </ChipRow>
    </>
  )
}
