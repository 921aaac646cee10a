import type { ComponentProps } from 'react'
import { Badge } from '@/components/ui/badge'

type Look = { label: string; tone: ComponentProps<typeof Badge>['tone'] }

const LOOKS: ReadonlyMap<string, Look> = new Map([
  ['pending', { label: 'Pending Review', tone: 'warn' }],
  ['approved', { label: 'Available', tone: 'good' }],
  ['reserved', { label: 'Reserved', tone: 'gold' }],
  ['needs_review', { label: 'Needs Review', tone: 'warn' }],
  ['rejected', { label: 'Rejected', tone: 'bad' }],
  ['sold', { label: 'Sold', tone: 'neutral' }],
  ['active', { label: 'active', tone: 'good' }],
])

export function StatusBadge({ status }: { status: string }) {
  const { label, tone }: Look = LOOKS.get(status) ?? { label: status, tone: 'neutral' }
  return (
    <Badge tone={tone} className="uppercase tracking-wide">
      {label}
    </Badge>
  )
}
