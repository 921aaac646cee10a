import { CrownIcon, HeartIcon, LockIcon, PenLineIcon, ShieldIcon } from 'lucide-react'
import { Badge } from '@/components/ui/badge'

const CHIPS = [
  { value: 'grail', label: 'Grail', icon: CrownIcon, tone: 'gold' },
  { value: 'favorite', label: 'Favorite', icon: HeartIcon, tone: 'bad' },
  { value: 'signed', label: 'Signed', icon: PenLineIcon, tone: 'info' },
  { value: 'slabbed', label: 'Slabbed', icon: ShieldIcon, tone: 'good' },
  { value: 'nfs', label: 'Not For Sale', icon: LockIcon, tone: 'neutral' },
] as const

export const LABEL_OPTIONS = [{ value: 'none', label: 'No label' }, ...CHIPS]

/** The chip of an item's label. Size "xs" is for a tile's picture. */
export function ShowcaseLabelChip({ label, size = 'sm' }: { label: string; size?: 'sm' | 'xs' }) {
  const chip = CHIPS.find(({ value }) => value === label)
  if (!chip) return null
  return (
    <Badge tone={chip.tone} variant={size === 'xs' ? 'overlay' : 'pill'} className="uppercase tracking-wide">
      <chip.icon aria-hidden />
      {chip.label}
    </Badge>
  )
}

/** Marks the pinned item, of which there is only one. Any item can have the less prominent label "Grail". */
export function GrailBadge({ children = 'Grail' }: { children?: string }) {
  return (
    <Badge className="bg-gold-sheen font-bold text-on-gold uppercase tracking-wide">
      <CrownIcon aria-hidden />
      {children}
    </Badge>
  )
}
