/*
 * Shows whether a deck is private or published, with the buttons that fit. It keeps no state: the
 * flags and handlers all come from the publishing prop, which PublishDeckDialog takes as well.
 */
import { GlobeIcon, LockIcon } from 'lucide-react'
import { Badge } from '@/components/ui/badge'
import { Button } from '@/components/ui/button'
import type { Publishing } from '@/lib/decks/publishing/use-publishing'

export function PublishBar({ publishing }: { publishing: Publishing }) {
  // Decides the badges, the wording of the first button and whether Unpublish exists. Both
  // wordings open the same dialog, while Unpublish calls its handler directly.
  const { isPublished } = publishing
  return (
    <div className="flex flex-wrap items-center justify-between gap-2.5 border-line border-t pt-2.5">
      {isPublished ? (
        <p className="flex flex-wrap items-center gap-1.5 text-ink-faint text-xs">
          <Badge tone="good">Published</Badge>
          <Badge tone="gold">Public Snapshot</Badge>
          Contributes to Meta
        </p>
      ) : (
        <Badge>
          <LockIcon aria-hidden /> Private
        </Badge>
      )}
      <div className="flex flex-wrap gap-2">
        <Button size="sm" variant="ghost" onClick={publishing.openDialog}>
          <GlobeIcon aria-hidden /> {isPublished ? 'Update Published Version' : 'Publish to Community'}
        </Button>
        {isPublished && (
          <Button
            size="sm"
            busy={publishing.isUnpublishing}
            busyLabel="Unpublish"
            onClick={publishing.unpublish}
          >
            Unpublish
          </Button>
        )}
      </div>
    </div>
  )
}
