/*
 * Draws pictures for auctions and looking-for posts with the same code as listing photos, then
 * links them by URL. Auctions get rows in auction_images plus a cover on the auction itself, while
 * a post only gets one URL column. Pictures are stored before the SQL that refers to them runs.
 */
import type { Backend } from '../backend.ts'
import { type PicturedItem, storeItemPhoto } from './photos.ts'

/** Gives the demo auctions a front and a back photo, and open, cash-ready LF posts a reference image. */
export async function addDemoCommunityPhotos(backend: Backend) {
  const run = async <Row>(sql: string, values?: unknown[]) =>
    (await backend.database.asOwner((query) => query<Row>(sql, values))).rows

  const auctions = await run<PicturedItem>('select id, seller_id, game, category from public.auctions')
  const photos = await Promise.all(
    auctions.flatMap((auction) =>
      (['front', 'back'] as const).map(async (role, display_order) => {
        // The index doubles as display_order, so front is 0 and back is 1. It is also part of the
        // file name, which keeps the two sides apart.
        const image_url = await storeItemPhoto(auction, role, display_order, backend)
        return { auction_id: auction.id, image_url, role, display_order }
      }),
    ),
  )
  // Inserting and updating in one statement lets the returned rows supply the cover, which is the
  // front photo at display_order 0.
  await run(
    `with photos as (
       insert into public.auction_images (auction_id, image_url, thumbnail_url, role, display_order)
       select auction_id, image_url, image_url, role, display_order
       from jsonb_populate_recordset(null::public.auction_images, $1) returning *
     )
     update public.auctions a set image_url = p.image_url, thumbnail_url = p.image_url
     from photos p where p.auction_id = a.id and p.display_order = 0`,
    [photos],
  )

  // The aliases give a post the shape of a PicturedItem: its author's id becomes the folder, and
  // 'singles' makes the drawing a card.
  const posts = await run<PicturedItem>(
    `select id, user_id as seller_id, game, 'singles' as category from public.lf_posts
     where status = 'open' and cash_ready`,
  )
  for (const post of posts) {
    const url = await storeItemPhoto(post, 'front', 0, backend)
    await run('update public.lf_posts set reference_image_url = $2 where id = $1', [post.id, url])
  }
}
