/*
 * Shows the marketplace categories as a row of links, each opening the browse page filtered by
 * that category.
 */
import { Link } from '@tanstack/react-router'
import { AwardIcon, LayersIcon, type LucideIcon, PackageIcon, WrenchIcon } from 'lucide-react'
import { CATEGORIES, type Category } from '@/data/marketplace'

/**
 * Typed as a record over `Category`, so a category added to the data fails to compile until it has
 * an icon here.
 */
const ICONS: Record<Category, LucideIcon> = {
  sealed: PackageIcon,
  slabs: AwardIcon,
  singles: LayersIcon,
  accessories: WrenchIcon,
}

export function CategoryTiles() {
  return (
    <nav aria-label="Categories" className="mt-7 grid grid-cols-4 gap-2 max-[22rem]:gap-1.5 sm:gap-3">
      {CATEGORIES.map(({ value, label }) => {
        // The capital letter matters: JSX would treat a lower-case name as an HTML element, not as
        // a component.
        const Icon = ICONS[value]
        return (
          <Link
            key={value}
            to="/browse"
            search={{ category: value }}
            className="flex min-h-22 flex-col items-center gap-2 rounded-md bg-surface px-0.5 pt-4 pb-2 text-center font-medium text-2xs text-ink-soft max-[22rem]:tracking-tight inset-ring inset-ring-line/50 transition-colors duration-150 hover:bg-raised hover:text-ink sm:text-sm"
          >
            <Icon aria-hidden className="size-5.5 text-gold" />
            <span className="grid grow place-items-center">{label}</span>
          </Link>
        )
      })}
    </nav>
  )
}
