import type { StarterDeck } from '@/data/starter-decks'

/** The input of an audit's loader. `pause` lets the page render, and throws if the user has left the tab. */
export type DeckRun = { decks: readonly StarterDeck[]; pause(): Promise<void> }

/** Processes the items one by one, so that audits never send concurrent requests. */
export async function mapSequentially<Item, Answer>(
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

/** Calls `ask` once for each distinct key. */
export async function lookUpEach<Answer>(
  run: DeckRun,
  keys: Iterable<string>,
  ask: (key: string) => Promise<Answer>,
) {
  return new Map(await mapSequentially(run, new Set(keys), async (key) => [key, await ask(key)] as const))
}
