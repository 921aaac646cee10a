import { Link } from '@tanstack/react-router'
import { ChevronRightIcon, HouseIcon } from 'lucide-react'

type EcosystemCrumb = {
  label: string
  to?: string
  params?: Record<string, string>
  search?: Record<string, string>
}

const labelClass = 'max-w-[40vw] truncate sm:max-w-[24ch]'

/** Breadcrumbs from "Home" to the current page, which is the last item. */
export function EcosystemBreadcrumbs({ items }: { items: EcosystemCrumb[] }) {
  const trail: EcosystemCrumb[] = [{ label: 'Home', to: '/' }, ...items]
  return (
    <nav aria-label="Breadcrumb" className="no-scrollbar -mx-4 overflow-x-auto px-4">
      <ol className="flex w-max items-center gap-1 text-ink-faint text-sm">
        {trail.map(({ label, to, params, search }, place) => {
          const isLast = place === trail.length - 1
          const content = (
            <>
              {place === 0 && <HouseIcon aria-hidden className="size-3.5 shrink-0" />}
              <span className={labelClass}>{label}</span>
            </>
          )
          return (
            <li key={`${label} ${to}`} className="flex items-center gap-1">
              {to && !isLast ? (
                <Link
                  to={to}
                  params={params}
                  search={search as never}
                  className="flex min-h-11 items-center gap-1.5 hover:text-ink"
                >
                  {content}
                </Link>
              ) : (
                <span
                  aria-current={isLast ? 'page' : undefined}
                  className={`flex items-center gap-1.5 ${isLast ? 'font-medium text-ink-soft' : ''}`}
                >
                  {content}
                </span>
              )}
              {!isLast && <ChevronRightIcon aria-hidden className="size-3.5 shrink-0" />}
            </li>
          )
        })}
      </ol>
    </nav>
  )
}
