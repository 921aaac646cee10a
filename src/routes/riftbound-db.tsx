import { createFileRoute } from '@tanstack/react-router'
import { NotFoundLine, RetryScreen } from '@/components/catalogue/card-database/RouteScreens'
import { lenient, lenientSearch } from '@/lib/app/router/lenient-search'

// The hub is the index route. The set and card pages inherit this validation.
export const Route = createFileRoute('/riftbound-db')({
  validateSearch: lenientSearch({ q: lenient.truncateText(120) }),
  errorComponent: (props) => <RetryScreen {...props} title="Unable to load Riftbound database." />,
  notFoundComponent: () => <NotFoundLine>Not found.</NotFoundLine>,
})
