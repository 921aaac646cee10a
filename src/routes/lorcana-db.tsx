/*
 * Sets the common rules for the Lorcana section: its search values and its fallback screens. It
 * has no component, so the router renders the matching child in its place.
 */
import { createFileRoute } from '@tanstack/react-router'
import { NotFoundLine, RefreshScreen } from '@/components/catalogue/card-database/RouteScreens'
import { LORCANA_LIST_SORTS } from '@/data/card-sorts'
import { lenient, lenientSearch } from '@/lib/app/router/lenient-search'

// The hub is the index route. The set and card pages inherit this validation.
export const Route = createFileRoute('/lorcana-db')({
  validateSearch: lenientSearch({ q: lenient.text(120), listSort: lenient.oneOf(LORCANA_LIST_SORTS) }),
  // The link leads up to the card database and not to the Lorcana hub, because the hub sits inside
  // the part that failed.
  errorComponent: (props) => (
    <RefreshScreen
      {...props}
      title="Unable to load Lorcana"
      link={{ to: '/card-database', label: 'Card Database' }}
    />
  ),
  notFoundComponent: () => <NotFoundLine>Lorcana DB not found.</NotFoundLine>,
})
