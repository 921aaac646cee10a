/*
 * Turns the short declaration of a starter deck audit into a full Audit, and holds the helpers
 * that such audits share for their files. defineDeckAudit supplies the decks to load and describes
 * the storage; reportFiles and the Markdown helpers then work on the finished report, whose
 * generatedAt gives both the file name and the printed time.
 */
import { STARTER_DECKS } from '@/data/starter-decks'
import type { DeckRun } from '@/lib/audits/deck-audits/map-sequentially'
import type { Audit, Run } from '@/lib/audits/frame/audit'
import { auditFiles } from '@/lib/audits/frame/audit-files'
import type { Cell } from '@/lib/audits/frame/column'
import { type MarkdownLines, markdownFacts } from '@/lib/audits/frame/markdown'
import { formatDateTime } from '@/lib/base/format-date'
import type { CsvLine } from '@/lib/base/write-csv'

/**
 * Either milliseconds or a date string, as new Date() takes both.
 */
export type Stamped = { generatedAt: number | string }

type Declaration<Input, Report> = Omit<Audit<unknown, Input, Report>, 'load' | 'storage'> & {
  storageKey: string
  /** The report's properties that are lists. A saved report without them is ignored. */
  lists: NoInfer<keyof Report & string>[]
  foldsRepeats?: boolean
  load(decks: DeckRun, run: Run): Input | Promise<Input>
}

/** Defines an audit of the starter decks. It writes nothing to the backend. */
export function defineDeckAudit<Input, Report extends Stamped>(
  declaration: Declaration<Input, Report>,
): Audit<unknown, Input, Report> {
  // Takes out what needs translation, so that the rest can be passed on unchanged.
  const { storageKey, lists, foldsRepeats, load, ...audit } = declaration
  return {
    ...audit,
    storage: {
      key: storageKey,
      shape: Object.fromEntries(lists.map((list) => [list, 'list'])),
      foldsRepeats,
    },
    // Reads STARTER_DECKS at each load, so changes made to the array in place are seen.
    load: (_options, run) => load({ decks: STARTER_DECKS, pause: run.pause }, run),
  }
}

type Formats<Report> = {
  csv(report: Report): CsvLine[]
  markdown?(report: Report): MarkdownLines
  labelPrefix?: string
}

/**
 * For the stem "loss" and a generatedAt of 0 the name is "loss-0".
 */
export const reportFiles = <Report extends Stamped>(stem: string, formats: Formats<Report>) =>
  auditFiles<Report>({ name: (report) => `${stem}-${report.generatedAt}`, ...formats })

/**
 * Throws a RangeError if generatedAt is no valid time.
 */
const isoTime = ({ generatedAt }: Stamped) => new Date(generatedAt).toISOString()

export const localTime = (report: Stamped) => formatDateTime(isoTime(report))

/**
 * Facts come after Generated, and one with that same key would replace its value.
 */
export function markdownHead(title: string, report: Stamped, facts: Record<string, Cell> = {}) {
  return [`# ${title}`, '', ...markdownFacts({ Generated: isoTime(report), ...facts })]
}

export const fenced = (text: string, language = '') => [`\`\`\`${language}`, text, '```']

/**
 * Without the null, undefined would give undefined instead of a text.
 */
export const toJson = (value: unknown) => JSON.stringify(value ?? null, null, 2)

/** Returns the items of all decks in one list, each with its deck's id and name. */
export function acrossDecks<Deck extends { deckId: string; deckName: string }, Item>(
  decks: Deck[],
  itemsOf: (deck: Deck) => Item[],
) {
  // The deck's id and name come last, so they win over properties of the same name in the item.
  return decks.flatMap((deck) =>
    itemsOf(deck).map((item) => ({ ...item, deckId: deck.deckId, deckName: deck.deckName })),
  )
}
