import { InfoIcon, type LucideIcon, TriangleAlertIcon } from 'lucide-react'
import type { ReactNode } from 'react'
import { cn } from '@/lib/base/cn'

const TONES = {
  good: 'bg-good/10 text-good',
  neutral: 'bg-ink/6 text-ink-soft',
  warn: 'bg-warn/10 text-warn',
  bad: 'bg-bad/10 text-bad',
}

type NoticeProps = { tone?: keyof typeof TONES; icon?: LucideIcon; className?: string; children: ReactNode }

export function Notice({ tone = 'neutral', icon, className, children }: NoticeProps) {
  const Icon = icon ?? (tone === 'warn' || tone === 'bad' ? TriangleAlertIcon : InfoIcon)
  return (
    <div className={cn('flex gap-2.5 rounded-md px-3 py-2.5 text-sm', TONES[tone], className)}>
      <Icon aria-hidden className="mt-px size-4 shrink-0" />
      <div className="min-w-0 flex-1">{children}</div>
    </div>
  )
}
