/*
 * Shows a set's sync health as a coloured badge, mapping the tone from `healthLabel` to a badge
 * tone.
 */
import { Badge } from '@/components/ui/badge'
import type { RegistrySet } from '@/lib/providers/yuyutei/registry.server'
import { healthLabel } from '@/lib/providers/yuyutei/set-health'

const TONES = { ok: 'good', warn: 'warn', err: 'bad' } as const

export function HealthBadge({ set }: { set: RegistrySet }) {
  const { label, tone } = healthLabel(set)
  return <Badge tone={TONES[tone]}>{label}</Badge>
}
