import { expect, test } from 'vitest'
import { openCommunity } from '../community/community.ts'

// RLS doesn't apply inside a view that has its owner's rights, so the view has to repeat the policies. Lists
// all such views, and who may see the rows of a shadow-banned member in each.
const READERS = {
  breaker_totals: ['visitor', 'member', 'owner', 'moderator'],
  browse_listings: ['owner'],
  lf_totals: ['owner'],
  listing_price_limits: ['owner', 'moderator'],
  listing_staff_notes: ['moderator'],
  listing_totals: ['owner'],
  most_watched_card: [],
  my_saved_decks: ['owner'],
  open_lf_posts: ['owner'],
  running_auctions: ['owner'],
  sale_staff_notes: ['moderator'],
  sold_archive: ['owner'],
  user_trust_stats: ['visitor', 'member', 'owner', 'moderator'],
  verified_sales_public: ['owner'],
}

const market = await openCommunity()

test("views that run with their owner's rights show a row only to those who may see it", async () => {
  const { asOwner, makeListing, buyer, other, moderator } = market
  const owner = await market.join({ shadow_banned: true })
  await makeListing({ seller_id: owner })
  const listing_id = await makeListing({
    seller_id: owner,
    status: 'sold',
    sold_at: '2026-01-02',
    sale_confirmation_status: 'verified',
  })
  await asOwner(
    `with sale as (insert into verified_sales (listing_id, seller_id, buyer_id, source, final_price, buyer_confirmed, title, game,
          category, transaction_type)
        values ($2, $1, $3, 'listing', 900, true, 'Umbreon VMAX', 'pokemon', 'singles', 'meetup')),
      auction as (insert into auctions (seller_id, title, game, category, condition, language, starting_bid, ends_at)
        values ($1, 'Umbreon VMAX', 'pokemon', 'singles', 'near_mint', 'english', 100, now() + interval '1 day')),
      deck as (insert into saved_decks (user_id, deck_name, deck_json) values ($1, 'Private', '{}')),
      post as (insert into lf_posts (user_id, title, game, category) values ($1, 'Umbreon', 'pokemon', 'single') returning id)
    insert into lf_saves (user_id, lf_post_id) select $3, id from post`,
    [owner, listing_id, buyer],
  )

  const views = await asOwner<{ name: string }>(`select relname as name from pg_class
    where relnamespace = 'public'::regnamespace and relkind = 'v'
      and not coalesce(reloptions, '{}') && array['security_invoker=true', 'security_invoker=on'] order by 1`)
  const readers = { visitor: null, member: other, owner, moderator }
  const seen: Record<string, string[]> = {}
  for (const { name } of views) {
    seen[name] = []
    for (const [reader, id] of Object.entries(readers)) {
      const { data } = await market.clientFor(id).from(name).select()
      if (data?.length) seen[name].push(reader)
    }
  }
  expect(seen).toEqual(READERS)
})
