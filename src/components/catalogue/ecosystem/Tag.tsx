import type { ReactNode } from 'react'
import { Badge } from '@/components/ui/badge'
import { cn } from '@/lib/base/cn'

const TONES = {
  hot: 'bad',
  rising: 'good',
  staple: 'warn',
  tech: 'info',
  meta: 'violet',
  niche: 'teal',
  default: 'neutral',
} as const

export type TagTone = keyof typeof TONES

type TagProps = { tone?: TagTone; isOnPicture?: boolean; className?: string; children: ReactNode }

/** A short label for a card or a deck. */
export function Tag({ tone = 'default', isOnPicture = false, className, children }: TagProps) {
  return (
    <Badge
      tone={TONES[tone]}
      variant={isOnPicture ? 'overlay' : 'pill'}
      className={cn('wrap-anywhere uppercase tracking-wide', className)}
    >
      {children}
    </Badge>
  )
}

export function Tags({ className, children }: { className?: string; children: ReactNode }) {
  return <div className={cn('flex flex-wrap gap-1.5', className)}>{children}</div>
}
