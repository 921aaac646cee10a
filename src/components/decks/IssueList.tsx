import { TriangleAlertIcon } from 'lucide-react'
import { Collapsible } from '@/components/ui/collapsible'
import { cn } from '@/lib/base/cn'
import { pluralize } from '@/lib/base/pluralize'
import type { ValidationIssue } from '@/lib/decks/deck-issues'

export function IssueList({ issues }: { issues: ValidationIssue[] }) {
  if (issues.length === 0) return null
  return (
    <ul aria-label="Issues" className="mt-3 grid gap-1.5 border-line border-t pt-3 text-sm">
      {issues.map(({ level, msg, leaderColors = [], details }) => (
        <li key={msg}>
          <p className={cn('flex gap-2', level === 'error' ? 'text-bad' : 'text-warn')}>
            <TriangleAlertIcon aria-hidden className="mt-0.5 size-3.5 shrink-0" />
            {msg}
          </p>
          {details && (
            <Collapsible
              className="text-ink-soft"
              title={`Leader colors: ${leaderColors.join(', ')} · Show ${pluralize(details.length, 'card')}`}
            >
              {details.map(({ code, name, colors }) => (
                <p key={code} className="flex justify-between gap-3">
                  <span>
                    {code} · {name}
                  </span>
                  <span className="shrink-0">{colors.join('/') || '—'}</span>
                </p>
              ))}
            </Collapsible>
          )}
        </li>
      ))}
    </ul>
  )
}
