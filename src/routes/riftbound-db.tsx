import { createFileRoute } from '@tanstack/react-router'
import { NotFoundLine, RetryScreen } from '@/components/catalogue/card-database/RouteScreens'
import { lenient, lenientSearch } from '@/lib/app/router/lenient-search'

// The hub is the index route; the pages of sets and cards inherit this check.
export const Route = createFileRoute('/riftbound-db')({
  validateSearch: lenientSearch({ q: lenient.cutText(120) }),
  errorComponent: (props) => <RetryScreen {...props} title="Unable to load Riftbound database." />,
  notFoundComponent: () => <NotFoundLine>Not found.</NotFoundLine>,
})
