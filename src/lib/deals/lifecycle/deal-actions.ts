import { type Deal, readCompletion } from './deal-states'

export type DealAction = {
  /** The action's name in the database function `update_deal_state`. */
  action: string
  label: string
  style: 'filled' | 'outlined'
  /** The dialog that asks for details before the action is sent. */
  prompt?: keyof typeof PROMPTS
}

export type PromptField = {
  /** The field's key in the action's payload. */
  key: string
  label: string
  placeholder?: string
  maxLength?: number
  kind?: 'date-time' | 'long-text'
}

export const PROMPTS = {
  tracking: {
    title: 'Send tracking',
    fields: [
      { key: 'tracking_carrier', label: 'Carrier', placeholder: 'Carrier (e.g. LBC, J&T)', maxLength: 100 },
      { key: 'tracking_number', label: 'Tracking number', placeholder: 'Tracking number', maxLength: 100 },
    ],
  },
  meetup: {
    title: 'Plan meetup',
    fields: [
      { key: 'location', label: 'Location', placeholder: 'Location (e.g. SM Megamall)', maxLength: 200 },
      { key: 'at', label: 'Date and time', kind: 'date-time' },
    ],
  },
  cancel: {
    title: 'Cancel deal',
    fields: [
      { key: 'reason', label: 'Reason', placeholder: 'Reason (optional)', maxLength: 500, kind: 'long-text' },
    ],
  },
} satisfies Record<string, { title: string; fields: PromptField[] }>

const step = (action: string, label: string): DealAction => ({ action, label, style: 'filled' })
const meetup = (label: string, style: DealAction['style']): DealAction => ({
  action: 'set_meetup',
  label,
  style,
  prompt: 'meetup',
})
const SEND_TRACKING: DealAction = { ...step('tracking_sent', 'Send Tracking'), prompt: 'tracking' }
const CANCEL: DealAction = { action: 'cancel', label: 'Cancel', style: 'outlined', prompt: 'cancel' }

/**
 * Returns what this user may do with the deal now. The database's `deal_actions_for` allows exactly the same.
 */
export function actionsFor(deal: Deal, userId: string): DealAction[] {
  const isParty = userId === deal.buyer_id || userId === deal.seller_id
  if (!isParty || deal.state === 'completed' || deal.state === 'cancelled') return []
  return [...listNextSteps(deal, userId), ...(deal.is_sale_confirmed ? [] : [CANCEL])]
}

function listNextSteps(deal: Deal, userId: string): DealAction[] {
  const isBuyer = userId === deal.buyer_id
  switch (deal.state) {
    case 'offer_accepted':
    case 'counter_sent':
      return listFirstSteps(deal.transaction_type, isBuyer)
    case 'awaiting_payment':
      return isBuyer ? [] : [step('confirm_payment', 'Confirm Payment Received')]
    case 'paid':
      return isBuyer ? [] : [SEND_TRACKING]
    case 'meetup_planned':
      return [step('meetup_confirmed', 'Confirm Meetup Done')]
    case 'shipped':
      return isBuyer ? [step('mark_delivered', 'Mark Delivered')] : []
    case 'delivered':
      return readCompletion(deal, userId).isOwnDone ? [] : [step('complete', 'Complete Deal')]
    default:
      return []
  }
}

function listFirstSteps(transactionType: string, isBuyer: boolean): DealAction[] {
  switch (transactionType) {
    case 'unspecified':
      return isBuyer
        ? [meetup('Suggest Meetup', 'outlined')]
        : [SEND_TRACKING, meetup('Plan Meetup', 'outlined')]
    case 'meetup':
      return [meetup('Update Meetup', 'filled')]
    case 'shipping':
      return [isBuyer ? step('mark_paid', 'Mark Paid') : SEND_TRACKING]
    default:
      return []
  }
}
