/*
 * Draws a listing's price references for buyers as a collapsible block: link chips, then the note,
 * then a fixed notice. The stored record first passes through shownReferences, and the count, the
 * chips and the note are all built from that result and not from the raw fields.
 */
import { ExternalLinkIcon, Link2Icon } from 'lucide-react'
import { Chip } from '@/components/ui/chip'
import { ChipRow } from '@/components/ui/chip-row'
import { Collapsible } from '@/components/ui/collapsible'
import {
  REFERENCE_NOTICE,
  type StoredReferences,
  shownReferences,
} from '@/lib/catalogue/market-reference/reference-links'

/** The seller's evidence for the price, as buyers see it. `refs` is the listing. */
export function MarketReferencesDisplay({ refs }: { refs: StoredReferences }) {
  const { links, note } = shownReferences(refs)
  // The note counts as one reference beside the links, so one link with a note puts 2 in the
  // title.
  const count = links.length + (note ? 1 : 0)
  // Without this exit, a listing with neither link nor note would still get a block holding
  // nothing but the notice.
  if (count === 0) return null

  return (
    <Collapsible
      title={
        <span className="flex items-center gap-3">
          <Link2Icon aria-hidden className="size-5 shrink-0 text-ink-soft" />
          Market References ({count})
        </span>
      }
    >
      <div className="flex flex-col gap-3">
        {links.length > 0 && (
          <ChipRow wrap aria-label="Outside pages">
            {links.map(({ label, url }) => (
              <Chip key={label} asChild>
                <a href={url} target="_blank" rel="noopener noreferrer nofollow">
                  {label}
                  <ExternalLinkIcon aria-hidden />
                </a>
              </Chip>
            ))}
          </ChipRow>
        )}
        {note && <p className="whitespace-pre-line break-words text-ink-soft">{note}</p>}
        <p className="text-ink-faint text-sm">{REFERENCE_NOTICE}</p>
      </div>
    </Collapsible>
  )
}
