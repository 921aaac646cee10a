import { type JsonRecord, parseSummary, pickBool, pickNum } from '../lenient-readers'

export type ResumeSource = 'explicit' | 'resumed' | 'fresh'
export type PageChoice = { page: number; resumeSource: ResumeSource; cardsRead?: number }

/** Where a paged import stopped, as the summary of its job tells. */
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
    /** How many cards of the next page are done already, after a run that was limited to a few. */
    nextOffset: pickNum(summary.next_offset) ?? 0,
  }
}

export const FIRST_PAGE: PageChoice = { page: 1, resumeSource: 'fresh' }

/** The page that holds the first unread card, counted in pages of `pageSize`, which may have changed since. */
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
  }
}

/** A provider that cut or raised the size last time will do so again. */
function expectedSize(pageSize: number, asked: number, answered: number) {
  if (answered < asked) return Math.min(pageSize, answered)
  return answered > asked ? Math.max(pageSize, answered) : pageSize
}

/** The page to go back to when the provider counted in larger pages than expected, and so began past unread cards. */
export function findSkippedPage({ page, cardsRead }: PageChoice, answeredSize: number) {
  const firstUnread = cardsRead === undefined ? page : Math.floor(cardsRead / answeredSize) + 1
  return firstUnread < page ? firstUnread : null
}

/** The size by which the provider counted its pages. */
export const answeredPageSize = (answer: JsonRecord, askedSize: number) =>
  Math.max(1, pickNum(answer.page_size, answer.pageSize) ?? askedSize)

/** A known total decides alone whether this was the last page; without one, a short page is the last. */
export function resolveSourcePageState(
  answer: JsonRecord,
  page: number,
  askedSize: number,
  returned: number,
) {
  const totalCount = pickNum(answer.total_count, answer.totalCount, answer.total)
  const actualPageSize = answeredPageSize(answer, askedSize)
  const done = totalCount === null ? returned < actualPageSize : page * actualPageSize >= totalCount
  return { totalCount, actualPageSize, done, nextPage: done ? null : page + 1 }
}
