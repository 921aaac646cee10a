/*
 * Holds a fixed set of short safety notes, each with an icon, and draws the one that the caller
 * picks by key.
 */
import { EyeIcon, FlagIcon, type LucideIcon, MapPinIcon, ShieldCheckIcon } from 'lucide-react'
import { cn } from '@/lib/base/cn'

type Reminder = { icon: LucideIcon; text: string }

/**
 * `satisfies` checks each entry but keeps the exact keys, which a `Record<string, Reminder>`
 * annotation would widen to any string. `variant` is derived from these keys, so a new entry
 * becomes a valid variant by itself.
 */
const REMINDERS = {
  inspect: {
    icon: EyeIcon,
    text: 'Inspect the cards in person or via clear photos before confirming the sale.',
  },
  meetup: {
    icon: MapPinIcon,
    text: 'Meet in a busy public spot — card shop, mall, or café. Bring a friend if possible.',
  },
  report: {
    icon: FlagIcon,
    text: 'Spot something off? Use the report button — moderators review every report.',
  },
  fake: {
    icon: ShieldCheckIcon,
    text: 'Suspect a counterfeit? Report the listing so we can investigate and protect collectors.',
  },
} satisfies Record<string, Reminder>

/** One line of advice where money or cards are about to change hands. */
export function SafetyReminder({
  variant,
  className,
}: {
  variant: keyof typeof REMINDERS
  className?: string
}) {
  // Renamed with a capital, since JSX would take a lowercase `icon` for an HTML element.
  const { icon: Icon, text } = REMINDERS[variant]
  return (
    <p className={cn('flex gap-2.5 rounded-md bg-ink/6 p-3 text-ink-soft text-sm', className)}>
      <Icon aria-hidden className="mt-px size-4.5 shrink-0 text-gold" />
      {text}
    </p>
  )
}
