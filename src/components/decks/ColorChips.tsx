import type { ReactNode } from 'react'
import { Badge } from '@/components/ui/badge'
import { cn } from '@/lib/base/cn'

const TINTS = {
  red: '[--tone:var(--color-card-red)]',
  green: '[--tone:var(--color-card-green)]',
  blue: '[--tone:var(--color-card-blue)]',
  purple: '[--tone:var(--color-card-purple)]',
  black: '[--tone:var(--color-card-black)]',
  yellow: '[--tone:var(--color-card-yellow)]',
}

function colorBadgeClass(color: string): string | undefined {
  return Object.entries(TINTS).find(([name]) => color.toLowerCase().includes(name))?.[1]
}

export function ColorChip({ color, children = color }: { color: string; children?: ReactNode }) {
  const tint = colorBadgeClass(color)
  return (
    <Badge tone={tint ? null : 'neutral'} className={tint}>
      {children}
    </Badge>
  )
}

export function ColorChips({ colors, className }: { colors: string[]; className?: string }) {
  return (
    <div className={cn('flex flex-wrap gap-1 empty:hidden', className)}>
      {colors.map((color) => (
        <ColorChip key={color} color={color} />
      ))}
    </div>
  )
}
