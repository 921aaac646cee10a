/*
 * Draws the round icon badge for a notification. The notification's type string goes through
 * styleFor, which names an icon and a colour, and the two tables here turn those names into a
 * component and a text class.
 */
import {
  BadgeCheckIcon,
  BellIcon,
  CircleCheckIcon,
  CircleXIcon,
  CoinsIcon,
  InboxIcon,
  type LucideIcon,
  MegaphoneIcon,
  MessageCircleIcon,
  RadioIcon,
  ReplyIcon,
  RotateCcwIcon,
  ShieldAlertIcon,
  ShieldCheckIcon,
  TagIcon,
  TrendingDownIcon,
} from 'lucide-react'
import { cn } from '@/lib/base/cn'
import { type KindColour, type KindIcon, styleFor } from '@/lib/notifications/notification-kinds'

/**
 * The Record type makes the table complete: a new KindIcon name without an entry here fails the
 * type check.
 */
const ICONS: Record<KindIcon, LucideIcon> = {
  bell: BellIcon,
  chat: MessageCircleIcon,
  check: CircleCheckIcon,
  cross: CircleXIcon,
  tag: TagIcon,
  falling: TrendingDownIcon,
  coins: CoinsIcon,
  reply: ReplyIcon,
  badge: BadgeCheckIcon,
  'shield-alert': ShieldAlertIcon,
  'shield-check': ShieldCheckIcon,
  inbox: InboxIcon,
  again: RotateCcwIcon,
  megaphone: MegaphoneIcon,
  broadcast: RadioIcon,
}

const COLOURS: Record<KindColour, string> = {
  plain: 'text-ink',
  blue: 'text-info',
  success: 'text-good',
  danger: 'text-bad',
  gold: 'text-gold',
  warning: 'text-warn',
  red: 'text-bad',
}

/**
 * The colour class sets only the text colour. The background is bg-current at 12% and the icon
 * draws in the current colour, so both follow that one class.
 */
export function KindBadge({ type }: { type: string }) {
  const { icon, colour } = styleFor(type)
  const Icon = ICONS[icon]
  return (
    <span
      className={cn('grid size-9 shrink-0 place-items-center rounded-full bg-current/12', COLOURS[colour])}
    >
      <Icon aria-hidden className="size-4.5" />
    </span>
  )
}
