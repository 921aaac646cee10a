import { createFileRoute } from '@tanstack/react-router'
import { RetryScreen } from '@/components/catalogue/card-database/RouteScreens'
import { OnePieceSetPage } from '@/components/catalogue/one-piece/OnePieceSetPage'
import { DOZAD_SORTS, MARKET_FILTERS } from '@/data/card-sorts'
import { lenient, lenientSearch } from '@/lib/app/router/lenient-search'
import { catalogueHead } from '@/lib/catalogue/card-database/catalogue-head'

const validateSearch = lenientSearch({
  q: lenient.cutText(120),
  sort: lenient.oneOf(DOZAD_SORTS),
  market: lenient.oneOf(MARKET_FILTERS),
  rarity: lenient.commaList(),
})

export const Route = createFileRoute('/one-piece-db/sets/$setCode')({
  validateSearch,
  head: ({ params: { setCode } }) =>
    catalogueHead({
      title: `One Piece Set ${setCode} | Holvane`,
      description: `Browse One Piece cards in set ${setCode} with external market reference prices.`,
    }),
  component: OnePieceSetPage,
  errorComponent: (props) => <RetryScreen {...props} title="Unable to load this set." />,
})
