import { randomUUID } from 'node:crypto'
import { connectAsService, createMember, type Member } from '../backend'

/** Creates a buyer, and a seller with a live listing that offers only shipping. */
export async function createParties(columns: object = {}) {
  const [seller, buyer] = await Promise.all([createMember(), createMember()])
  return { seller, buyer, listing: await offerCard(seller, columns) }
}

export async function offerCard(seller: Member, columns: object = {}) {
  const card = {
    category: 'singles',
    game: 'lorcana',
    condition: 'near_mint',
    price: 1500,
    status: 'approved',
  }
  const { data: listing } = await connectAsService()
    .from('listings')
    // The listing is dated long ago, so that it doesn't appear in the lists that other journeys check.
    .insert({
      ...card,
      title: `Stitch ${randomUUID().slice(0, 6)}`,
      seller_id: seller.userId,
      created_at: '2020-01-01',
      ...columns,
    })
    .select('id, title')
    .single()
    .throwOnError()
  return listing
}
