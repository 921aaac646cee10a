/*
 * Splits the lower part of a seller's page into tabs whose selection lives in the address, not in
 * component state. A click changes the search parameters, and the new value comes back through
 * `route.useSearch()` to select the tab. A link can therefore open a given tab, and even point at
 * one update in it.
 */
import { getRouteApi } from '@tanstack/react-router'
import { ReceivedReviews } from '@/components/deals/reviews/ReceivedReviews'
import { ShowcaseTab } from '@/components/sellers/showcase/ShowcaseTab'
import { SellerUpdates } from '@/components/sellers/updates/SellerUpdates'
import { Tab, TabList, TabPanel, Tabs } from '@/components/ui/tabs'
import type { Tables } from '@/lib/backend/database-types'
import { useSellerViewer } from '@/lib/sellers/page/use-seller-viewer'
import { SellerLfPosts } from './SellerLfPosts'
import { Storefront } from './Storefront'

const route = getRouteApi('/seller/$id')

export function SellerTabs({ seller }: { seller: Tables<'profiles'> }) {
  const { tab, update } = route.useSearch()
  const navigate = route.useNavigate()
  // Passed to the showcase as `editable`, so its editing is offered on the viewer's own page.
  const { isOwn } = useSellerViewer(seller.id)

  // The default tab is stored as undefined, which keeps `tab` out of the address. `update`
  // survives only on the updates tab: going from there to "reviews" sets `tab` to `reviews` and
  // clears `update`, so coming back doesn't highlight the old one again. Replacing the history
  // entry lets the browser's Back button leave the page instead of stepping through tabs, and the
  // scroll position stays put.
  function choose(value: string) {
    const chosen = value === 'listings' ? undefined : (value as typeof tab)
    void navigate({
      search: (search) => ({
        ...search,
        tab: chosen,
        update: chosen === 'updates' ? search.update : undefined,
      }),
      replace: true,
      resetScroll: false,
    })
  }

  return (
    // The minimum height keeps the row of tabs under the thumb when the user opens a short tab.
    <Tabs value={tab ?? 'listings'} onValueChange={choose} className="min-h-[60dvh]">
      <TabList aria-label="About this seller" className="*:flex-1 *:justify-center *:px-1">
        <Tab value="listings">Listings</Tab>
        <Tab value="updates">Updates</Tab>
        <Tab value="reviews">Reviews</Tab>
        <Tab value="showcase">Showcase</Tab>
      </TabList>
      <TabPanel value="listings">
        <Storefront seller={seller} />
        <SellerLfPosts sellerId={seller.id} />
      </TabPanel>
      <TabPanel value="updates">
        <SellerUpdates sellerId={seller.id} highlightUpdateId={update} />
      </TabPanel>
      <TabPanel value="reviews">
        <ReceivedReviews userId={seller.id} />
      </TabPanel>
      <TabPanel value="showcase">
        <ShowcaseTab userId={seller.id} editable={isOwn} />
      </TabPanel>
    </Tabs>
  )
}
