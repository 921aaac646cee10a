import { pluralize } from '@/lib/base/pluralize'

/** A count that has failed or is on its way is not 0. */
export type QueueCount = number | 'loading' | 'failed'

/** The line beside the queue's heading. It claims a total, or that all is clear, only when it knows every count. */
export function summarizeQueue(counts: QueueCount[]): string {
  if (counts.includes('failed')) return 'Some counts are unavailable'
  if (counts.includes('loading')) return 'Counting…'
  const total = counts.reduce<number>((sum, count) => sum + Number(count), 0)
  if (total === 0) return 'All clear'
  return `${pluralize(total, 'item')} need attention`
}
