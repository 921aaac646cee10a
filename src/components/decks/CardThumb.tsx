import { CrownIcon } from 'lucide-react'
import { useState } from 'react'
import { cn } from '@/lib/base/cn'
import type { NormalizedCard } from '@/lib/dozad-cards'

const frameClass = (large: boolean) =>
  cn('grid shrink-0 place-items-center overflow-hidden rounded-[5px]', large ? 'h-22 w-16' : 'h-14 w-10')

export function CardThumb({ card, large = false }: { card: NormalizedCard; large?: boolean }) {
  const [failedImage, setFailedImage] = useState<string | null>(null)
  if (card.image && card.image !== failedImage) {
    return (
      <img
        src={card.image}
        alt={card.name}
        loading="lazy"
        className={cn(frameClass(large), 'object-cover')}
        onError={() => setFailedImage(card.image)}
      />
    )
  }
  return (
    <span className={cn(frameClass(large), 'bg-ink/8 text-center text-2xs text-ink-soft')}>
      {card.cardCode || '?'}
    </span>
  )
}

export function LeaderThumb({ leader, large = false }: { leader: NormalizedCard | null; large?: boolean }) {
  if (leader) return <CardThumb card={leader} large={large} />
  return (
    <span className={cn(frameClass(large), 'border border-line border-dashed text-ink-faint')}>
      <CrownIcon aria-hidden className="size-5" />
    </span>
  )
}

export function UnknownThumb() {
  return (
    <span
      aria-hidden
      className={cn(frameClass(false), 'border border-warn/55 border-dashed font-bold text-warn')}
    >
      ?
    </span>
  )
}
