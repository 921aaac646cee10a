import type { StarterDeck } from '@/data/starter-decks'

/** What a loader works on. `pause` lets the page render, and aborts the run if its tab was left. */
export type DeckRun = { decks: readonly StarterDeck[]; pause(): Promise<void> }

/** Processes the items one after the other: the audits never send concurrent requests. */
export async function inTurn<Item, Answer>(
  run: DeckRun,
  items: Iterable<Item>,
  ask: (item: Item) => Promise<Answer>,
) {
  const answers: Answer[] = []
  for (const item of items) {
    await run.pause()
    answers.push(await ask(item))
  }
  return answers
}

/** Asks once for each distinct key. */
export async function askEach<Answer>(
  run: DeckRun,
  keys: Iterable<string>,
  ask: (key: string) => Promise<Answer>,
) {
  return new Map(await inTurn(run, new Set(keys), async (key) => [key, await ask(key)] as const))
}
