/*
 * Draws one showcase item as a tile that is a single button: the picture with its badge and link
 * mark, then the title and details. A click anywhere on it passes the whole item to `onOpen`, so
 * the parent decides what opens. The layout uses spans because HTML allows only phrasing content
 * inside a button.
 */
import { LinkIcon } from 'lucide-react'
import type { ShowcaseItem } from '@/lib/sellers/showcase/showcase-queries'
import { GrailBadge, ShowcaseLabelChip } from './ShowcaseLabelChip'
import { ShowcasePicture } from './ShowcasePicture'

export function ShowcaseItemCard({
  item,
  onOpen,
}: {
  item: ShowcaseItem
  onOpen: (item: ShowcaseItem) => void
}) {
  // Leaves out the game, unlike `ShowcaseFacts`; an item with neither value gets no second line.
  const facts = [item.set_name, item.card_number].filter(Boolean).join(' · ')
  // The picture is `aria-hidden`, so its `alt` doesn't repeat the title in the button's accessible
  // name.
  return (
    <button
      type="button"
      onClick={() => onOpen(item)}
      className="flex size-full flex-col overflow-hidden rounded-md bg-surface text-left inset-ring inset-ring-line/70 transition-colors duration-150 hover:bg-raised"
    >
      <span className="relative block aspect-square w-full bg-ink/5">
        <span aria-hidden className="absolute inset-0">
          <ShowcasePicture src={item.thumbnail_url ?? item.image_url} alt={item.title} />
        </span>
        <span className="absolute top-2 left-2 flex">
          {item.is_featured ? <GrailBadge /> : <ShowcaseLabelChip label={item.label} size="xs" />}
        </span>
        {(item.listing_id || item.auction_id) && (
          <span className="absolute right-2 bottom-2 grid size-6 place-items-center rounded-full bg-black/75">
            <LinkIcon aria-hidden className="size-3.5" />
          </span>
        )}
      </span>
      <span className="grid w-full grid-cols-1 gap-0.5 p-2.5">
        <span className="line-clamp-2 font-[550] text-sm leading-4.5">{item.title}</span>
        {facts && <span className="truncate text-ink-faint text-xs">{facts}</span>}
      </span>
    </button>
  )
}
