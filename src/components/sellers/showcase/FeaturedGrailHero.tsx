/*
 * Presents one showcase item as a large panel with its picture, title and facts, and reports a
 * click on the picture to the parent.
 */
import { Panel } from '@/components/ui/panel'
import type { ShowcaseItem } from '@/lib/sellers/showcase/showcase-queries'
import { ShowcaseFacts } from './ShowcaseFacts'
import { GrailBadge } from './ShowcaseLabelChip'
import { ShowcasePicture } from './ShowcasePicture'

export function FeaturedGrailHero({
  item,
  onOpen,
}: {
  item: ShowcaseItem
  /**
   * Receives the whole item, so the parent needn't look it up again by its ID.
   */
  onOpen: (item: ShowcaseItem) => void
}) {
  // On wider screens the badge spans both columns, with the picture and the text below it in a
  // ratio of 2 to 3; on narrow ones they stack. The button's label replaces the image's `alt` as
  // its accessible name, so it is announced as an action.
  return (
    <Panel
      asChild
      className="grid grid-cols-1 gap-x-6 gap-y-3 rounded-lg inset-ring-gold/45 sm:grid-cols-[2fr_3fr] sm:items-center"
    >
      <section aria-label="Featured Grail">
        <div className="sm:col-span-2">
          <GrailBadge>Featured Grail</GrailBadge>
        </div>
        <button
          type="button"
          aria-label={`Open ${item.title}`}
          onClick={() => onOpen(item)}
          className="relative aspect-4/5 overflow-hidden rounded-md bg-ink/5"
        >
          <ShowcasePicture src={item.image_url} alt={item.title} width={1200} />
        </button>
        <div className="grid min-w-0 grid-cols-1 gap-1.5">
          <p className="font-semibold text-2xs text-gold-light uppercase tracking-widest">
            Collector Centerpiece
          </p>
          <h2 className="wrap-anywhere text-xl">{item.title}</h2>
          <ShowcaseFacts item={item} />
        </div>
      </section>
    </Panel>
  )
}
