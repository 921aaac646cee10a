import type { Json, Tables } from '@/lib/backend/database-types'
import { formatDateTime } from '@/lib/base/format-date'
import { readDateField } from '@/lib/base/manila-time'

export type Deal = Tables<'deals'>

type StateMeta = { label: string; tone: 'neutral' | 'good' | 'warn' | 'info' | 'bad'; step: number }

export const STEPS = [
  { key: 'offer', label: 'Offer' },
  { key: 'accepted', label: 'Accepted' },
  { key: 'fulfill', label: 'Meetup / Shipped' },
  { key: 'completed', label: 'Completed' },
]

const STATE_META: Record<string, StateMeta> = {
  offer_pending: { label: 'Offer Pending', tone: 'neutral', step: 0 },
  offer_accepted: { label: 'Offer Accepted', tone: 'good', step: 1 },
  counter_sent: { label: 'Counter Sent', tone: 'warn', step: 1 },
  awaiting_payment: { label: 'Awaiting Payment', tone: 'warn', step: 2 },
  paid: { label: 'Payment Received', tone: 'good', step: 2 },
  meetup_planned: { label: 'Meetup Planned', tone: 'info', step: 2 },
  shipped: { label: 'Shipped', tone: 'info', step: 2 },
  delivered: { label: 'Delivered', tone: 'good', step: 2 },
  completed: { label: 'Deal Completed', tone: 'good', step: 3 },
  cancelled: { label: 'Cancelled', tone: 'bad', step: 1 },
}

const EVENT_LABEL: Record<string, string> = {
  offer_accepted: 'Offer accepted',
  set_transaction_type: 'Transaction type set',
  mark_paid: 'Buyer marked paid',
  confirm_payment: 'Seller confirmed payment',
  set_meetup: 'Meetup scheduled',
  meetup_confirmed: 'Meetup confirmed',
  tracking_sent: 'Tracking sent',
  mark_delivered: 'Buyer marked delivered',
  complete: 'Marked complete',
  cancel: 'Deal cancelled',
}

export const describeState = (state: string): StateMeta =>
  STATE_META[state] ?? { label: state, tone: 'neutral', step: 1 }

/** The index of a state's step in `STEPS`. */
export const indexFor = (state: string) => describeState(state).step

export const labelOfEvent = (type: string) => EVENT_LABEL[type] ?? type

/** Returns the details that were entered for a step, for the timeline. */
export function listEventDetails(meta: Json): string[] {
  const { tracking_number, tracking_carrier, location, at, reason } = (meta ?? {}) as Record<string, string>
  const tracking = `${tracking_carrier ?? ''} ${tracking_number ?? ''}`.trim()
  // `at` comes from a date field, but the database accepts any short text.
  const moment = readDateField(at ?? '').getTime()
  const time = Number.isNaN(moment) ? at : formatDateTime(moment)
  return [tracking, location, time, reason].filter((detail): detail is string => Boolean(detail))
}

/** Returns which party has confirmed that the deal is complete, from this user's point of view. */
export function readCompletion(deal: Deal, userId: string) {
  return deal.buyer_id === userId
    ? { isOwnDone: deal.buyer_marked_complete, isOtherDone: deal.seller_marked_complete, otherRole: 'seller' }
    : { isOwnDone: deal.seller_marked_complete, isOtherDone: deal.buyer_marked_complete, otherRole: 'buyer' }
}

/** Returns one line on what the deal waits for, or an empty string if its state says enough. */
export function compactSummary(deal: Deal, userId: string): string {
  switch (deal.state) {
    case 'delivered':
      return readCompletion(deal, userId).isOwnDone ? 'You: Confirmed' : 'You: Pending'
    case 'meetup_planned':
      return 'Awaiting meetup confirmation'
    case 'shipped':
      return deal.tracking_number ? `Tracking: ${deal.tracking_number}` : 'In transit'
    case 'awaiting_payment':
      return 'Payment in progress'
    case 'paid':
      return 'Not shipped yet'
    default:
      return ''
  }
}
