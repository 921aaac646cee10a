import { pluralize } from '@/lib/base/pluralize'

/** A queue's size. A count that has failed or is still loading is not 0. */
export type QueueCount = number | 'loading' | 'failed'

/** Returns the text beside the queue's heading. It only gives a total if every count is known. */
export function summarizeQueue(counts: QueueCount[]): string {
  if (counts.includes('failed')) return 'Some counts are unavailable'
  if (counts.includes('loading')) return 'Counting…'
  const total = counts.reduce<number>((sum, count) => sum + Number(count), 0)
  if (total === 0) return 'All clear'
  return `${pluralize(total, 'item')} need attention`
}
