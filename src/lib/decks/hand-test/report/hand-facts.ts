import type { GameCounts, HandCounts, TcgId } from '../hand-evaluation'

export type HandFacts = ReturnType<typeof toHandFacts>

const NO_GAME_COUNTS: GameCounts = { basics: 0, trainers: 0, energies: 0, lands: 0, inkable: 0, uninkable: 0 }

/** Extends a hand's counts with the sums and game-specific checks that several sections of the report use. */
export function toHandFacts(tcg: TcgId, stats: HandCounts) {
  const counts = { ...NO_GAME_COUNTS, ...stats }
  const counterOptions = counts.counters + counts.counters2k
  return {
    ...counts,
    tcg,
    counterOptions,
    defenseCount: counterOptions + counts.defensive,
    consistencyCount: counts.searchers + counts.engines + counts.starters,
    hasNoBasic: tcg === 'pokemon' && counts.basics === 0,
    hasSeveralBasics: tcg === 'pokemon' && counts.basics >= 2,
    hasHealthyMana: tcg === 'mtg' && counts.lands >= 2 && counts.lands <= 4,
    hasNoLand: tcg === 'mtg' && counts.lands === 0,
    isManaFlooded: tcg === 'mtg' && counts.lands >= 5,
    hasPlentyOfInk: tcg === 'lorcana' && counts.inkable >= 4,
    isInkStarved: tcg === 'lorcana' && counts.uninkable >= 3,
  }
}

/** Returns the texts whose condition is true, in the same order. */
export function applicableTexts(lines: [applies: boolean, text: string][]): string[] {
  return lines.filter(([applies]) => applies).map(([, text]) => text)
}
