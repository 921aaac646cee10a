import { CameraIcon, LayersIcon, MapPinIcon, ShieldCheckIcon, SparklesIcon, TruckIcon } from 'lucide-react'
import { Badge } from '@/components/ui/badge'
import { cn } from '@/lib/base/cn'
import { deriveBadges, type JudgedListing } from '@/lib/listings/page/quality-badges'

const ICONS = {
  shield: ShieldCheckIcon,
  layers: LayersIcon,
  camera: CameraIcon,
  sparkles: SparklesIcon,
  truck: TruckIcon,
  pin: MapPinIcon,
}

export function ListingQualityBadges({ listing }: { listing: JudgedListing }) {
  const badges = deriveBadges(listing)
  if (badges.length === 0) return null
  return (
    <ul aria-label="Listing quality signals" className="flex flex-wrap gap-1.5">
      {badges.map(({ label, icon, tone, title }) => {
        const Icon = ICONS[icon]
        return (
          <li key={label} className="flex">
            <Badge
              title={title}
              tone={tone === 'trust' ? 'gold' : 'neutral'}
              className={cn('uppercase', tone === 'subtle' && 'bg-transparent inset-ring inset-ring-line')}
            >
              <Icon aria-hidden />
              {label}
            </Badge>
          </li>
        )
      })}
    </ul>
  )
}
