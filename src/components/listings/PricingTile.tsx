import type { ReactNode } from 'react'
import { Badge } from '@/components/ui/badge'
import { cn } from '@/lib/base/cn'

type PricingTileProps = {
  active: boolean
  disabled?: boolean
  onClick: () => void
  title: string
  desc: string
  icon: ReactNode
  badge?: string
}

/** A button for one way to set a listing's price. */
export function ModeButton(props: PricingTileProps) {
  return <PricingTile {...props} descClass="truncate" badgeTone="gold" />
}

/** A button for one way to update a linked price. */
export function UpdateModeOption(props: PricingTileProps) {
  return <PricingTile {...props} badgeTone="good" />
}

function PricingTile({
  active,
  disabled,
  onClick,
  title,
  desc,
  icon,
  badge,
  descClass,
  badgeTone,
}: PricingTileProps & { descClass?: string; badgeTone: 'gold' | 'good' }) {
  return (
    <button
      type="button"
      aria-pressed={active}
      disabled={disabled}
      onClick={onClick}
      className={cn(
        'flex min-h-14 w-full items-center gap-3 rounded-md border px-3.5 py-3 text-left transition-[background-color,border-color] duration-150 disabled:opacity-50',
        active ? 'border-gold bg-gold/10' : 'border-line bg-surface not-disabled:hover:border-ink-faint',
      )}
    >
      <span
        aria-hidden
        className={cn(
          'grid size-9 shrink-0 place-items-center rounded-sm font-bold [&_svg]:size-5',
          active ? 'bg-gold text-on-gold' : 'bg-ink/9 text-ink-soft',
        )}
      >
        {icon}
      </span>
      <span className="min-w-0 flex-1">
        <span className="flex items-center gap-2 font-semibold">
          {title}
          {badge && <Badge tone={badgeTone}>{badge}</Badge>}
        </span>
        <span className={cn('mt-0.5 block text-ink-soft text-sm', descClass)}>{desc}</span>
      </span>
    </button>
  )
}
