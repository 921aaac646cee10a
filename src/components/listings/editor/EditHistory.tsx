import { Badge } from '@/components/ui/badge'
import type { Json } from '@/lib/backend/database-types'
import { formatDateTime } from '@/lib/base/format-date'
import type { EditHistoryEntry } from '@/lib/listings/editor/edited-listing-queries'
import { EditorSection } from './EditorSection'

const SHOWN_EDITS = 8

export function EditHistory({ history }: { history: Json }) {
  const edits = (history as EditHistoryEntry[]).slice(-SHOWN_EDITS).reverse()
  if (edits.length === 0) return null
  return (
    <EditorSection title="Edit history">
      <ol className="divide-y divide-line/60">
        {edits.map(({ edited_at, fields, major }) => (
          <li key={edited_at} className="py-2.5 text-sm">
            <div className="flex items-center justify-between gap-3">
              <time dateTime={edited_at}>{formatDateTime(edited_at)}</time>
              {major && <Badge tone="warn">major</Badge>}
            </div>
            <p className="wrap-anywhere text-ink-faint">{fields.join(', ')}</p>
          </li>
        ))}
      </ol>
    </EditorSection>
  )
}
