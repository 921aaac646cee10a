import { createFileRoute } from '@tanstack/react-router'
import { NotFoundLine, RefreshScreen } from '@/components/catalogue/card-database/RouteScreens'
import { LORCANA_LIST_SORTS } from '@/data/card-sorts'
import { lenient, lenientSearch } from '@/lib/app/router/lenient-search'

// The hub is the index route; the pages of sets and cards inherit this check.
export const Route = createFileRoute('/lorcana-db')({
  validateSearch: lenientSearch({ q: lenient.text(120), listSort: lenient.oneOf(LORCANA_LIST_SORTS) }),
  errorComponent: (props) => (
    <RefreshScreen
      {...props}
      title="Unable to load Lorcana"
      link={{ to: '/card-database', label: 'Card Database' }}
    />
  ),
  notFoundComponent: () => <NotFoundLine>Lorcana DB not found.</NotFoundLine>,
})
