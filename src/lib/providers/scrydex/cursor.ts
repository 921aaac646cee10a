import { type JsonRecord, parseSummary, pickBool, pickNum } from '../lenient-readers'

export type ResumeSource = 'explicit' | 'resumed' | 'fresh'
export type PageChoice = {
  page: number
  resumeSource: ResumeSource
  cardsRead?: number
  /** How many missing cards the import has skipped before this page. */
  missing?: number
}

/** Where a paged import stopped, read from its job's summary. */
export type Cursor = ReturnType<typeof readCursor>

export function readCursor(jobId: string, stored: unknown) {
  const summary = parseSummary(stored)
  return {
    jobId,
    summary,
    nextPage: pickNum(summary.next_page, summary.nextPage),
    lastPage: pickNum(summary.last_page, summary.page),
    isDone: pickBool(summary.done) ?? false,
    askedSize: pickNum(summary.page_size, summary.pageSize),
    answeredSize: pickNum(summary.source_page_size),
    /** How many cards of the next page are already imported, if the last run was limited to a few. */
    nextOffset: pickNum(summary.next_offset) ?? 0,
    missing: pickNum(summary.missing_cards) ?? 0,
  }
}

export const FIRST_PAGE: PageChoice = { page: 1, resumeSource: 'fresh' }

/** Returns the page that contains the first unread card. `pageSize` may have changed since the last run. */
export function resumeAfter(cursor: Cursor | null, pageSize: number): PageChoice {
  if (!cursor) return FIRST_PAGE
  const { nextPage, lastPage, isDone } = cursor
  const page = !isDone && nextPage && nextPage > 0 ? nextPage : (lastPage ?? 0) + 1
  if (page <= 1 && !lastPage && !nextPage && !isDone) return FIRST_PAGE

  const asked = cursor.askedSize ?? pageSize
  const answered = cursor.answeredSize ?? asked
  const cardsRead = Math.max(0, page - 1) * answered
  return {
    page: Math.floor(cardsRead / expectedSize(pageSize, asked, answered)) + 1,
    resumeSource: 'resumed',
    cardsRead,
    missing: cursor.missing,
  }
}

/** Returns the page size to expect: a provider that lowered or raised it last time will do so again. */
function expectedSize(pageSize: number, asked: number, answered: number) {
  if (answered < asked) return Math.min(pageSize, answered)
  return answered > asked ? Math.max(pageSize, answered) : pageSize
}

/** Returns the page to go back to if the provider's pages were so large that unread cards were skipped. */
export function findSkippedPage({ page, cardsRead }: PageChoice, answeredSize: number) {
  const firstUnread = cardsRead === undefined ? page : Math.floor(cardsRead / answeredSize) + 1
  return firstUnread < page ? firstUnread : null
}

/** Returns the page size that the provider used. */
export const answeredPageSize = (answer: JsonRecord, askedSize: number) =>
  Math.max(1, pickNum(answer.page_size, answer.pageSize) ?? askedSize)

/**
 * Returns how far a page gets in its set. `lacking` counts the cards that are missing from this page,
 * `unread` also those on later pages.
 *
 * `done` marks the last page, which reaches the total in the response. Since that total may be wrong, a full
 * or an empty page must also reach `cardCount`, from the catalogue. Without a total in the response, only a
 * short page that reaches `cardCount` is the last.
 */
export function resolveSourcePageState(
  answer: JsonRecord,
  page: number,
  askedSize: number,
  returned: number,
  cardCount: number | null = null,
) {
  const totalCount = pickNum(answer.total_count, answer.totalCount, answer.total)
  const actualPageSize = answeredPageSize(answer, askedSize)
  // If a response is empty by mistake, its total is wrong, too.
  const expected = returned === 0 ? Math.max(totalCount ?? 0, cardCount ?? 0) : (totalCount ?? cardCount ?? 0)
  const cardsBefore = (page - 1) * actualPageSize
  const isShort = returned < actualPageSize
  const end = isShort ? expected : Math.max(expected, cardCount ?? 0)
  const done = page * actualPageSize >= end && (isShort || totalCount !== null)
  return {
    totalCount,
    actualPageSize,
    done,
    nextPage: done ? null : page + 1,
    expected,
    unread: Math.max(0, expected - cardsBefore - returned),
    lacking: Math.max(0, Math.min(actualPageSize, expected - cardsBefore) - returned),
  }
}
