/*
 * Picks notices by the listing's category: slabs get a panel with their grade, sealed products one
 * with their seal, and singles a line about binder copies. The general warning about third-party
 * listings is outside these checks, so it appears for every category. Both panels share one
 * layout, which takes the icon and the text.
 */
import { AwardIcon, PackageCheckIcon, ShieldAlertIcon } from 'lucide-react'
import type { ReactNode } from 'react'
import { Panel } from '@/components/ui/panel'
import { CONDITIONS, SEAL_CONDITIONS } from '@/data/marketplace'
import { labelOf } from '@/lib/listings/labels'
import { isFactorySealed } from '@/lib/listings/page/listing-facts'
import type { ListingRecord } from '@/lib/listings/page/listing-page-queries'

/** Notices about the item's grade or seal, and those that every buyer should read. */
export function ItemNotices({ listing }: { listing: ListingRecord }) {
  const { category, grading_company, grade, cert_number, condition, seal_condition } = listing
  // A slab needs a company or a grade to get its panel, and the other value falls back: grade 10
  // without a company reads "Graded" and "Grade 10", while a company without a grade reads "Grade
  // —". For sealed products, the general condition stands in when the seal condition has no label.
  return (
    <>
      {category === 'slabs' && (grading_company || grade) && (
        <IconPanel icon={<AwardIcon />}>
          <p className="text-ink-soft text-sm">{grading_company || 'Graded'}</p>
          <p className="font-display font-semibold text-lg">Grade {grade || '—'}</p>
          {cert_number && <p className="text-ink-soft text-sm tabular-nums">Cert #{cert_number}</p>}
        </IconPanel>
      )}
      {category === 'sealed' && (
        <IconPanel icon={<PackageCheckIcon />}>
          <p className="text-ink-soft text-sm">Seal Condition</p>
          <p className="font-display font-semibold text-lg">
            {labelOf(SEAL_CONDITIONS, seal_condition) || labelOf(CONDITIONS, condition)}
          </p>
          {isFactorySealed(listing) && (
            <p className="text-ink-soft text-sm">Factory sealed unless noted in description.</p>
          )}
        </IconPanel>
      )}
      <div className="grid gap-1.5 text-ink-soft text-sm">
        <p className="flex gap-2">
          <ShieldAlertIcon aria-hidden className="mt-px size-4.5 shrink-0 text-warn" />
          <span>
            <strong className="font-semibold text-ink">
              Holvane does not verify third-party listings unless marked verified.
            </strong>{' '}
            Always inspect items and chat with the seller before completing a deal.
          </span>
        </p>
        {category === 'singles' && <p className="pl-6.5">Assume binder copy unless stated otherwise.</p>}
      </div>
    </>
  )
}

/**
 * The icon is hidden from screen readers, as the text beside it carries the meaning. `min-w-0`
 * lets that text shrink and wrap instead of pushing the panel wider.
 */
function IconPanel({ icon, children }: { icon: ReactNode; children: ReactNode }) {
  return (
    <Panel className="flex items-center gap-3.5">
      <span
        aria-hidden
        className="grid size-11 shrink-0 place-items-center rounded-full bg-gold/13 text-gold [&_svg]:size-5.5"
      >
        {icon}
      </span>
      <div className="min-w-0">{children}</div>
    </Panel>
  )
}
