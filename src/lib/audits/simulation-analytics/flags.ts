/** Counts the games with each flag, and those with any. Flags that never occurred are left out. */
export function countFlags<Flag extends string>(games: readonly { flags: Flag[] }[]) {
  const flagCounts: Partial<Record<Flag, number>> = {}
  for (const flag of games.flatMap(({ flags }) => flags)) flagCounts[flag] = (flagCounts[flag] ?? 0) + 1
  return { flagCounts, flaggedGames: games.filter(({ flags }) => flags.length > 0).length }
}
