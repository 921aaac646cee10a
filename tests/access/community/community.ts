import { afterAll } from 'vitest'
import { openMarketplace } from '../../marketplace.ts'

export const inHours = (hours: number) => new Date(Date.now() + hours * 3_600_000).toISOString()

/** Opens a marketplace for the calling test file, with helpers for all community tests. */
export async function openCommunity() {
  const market = await openMarketplace()
  afterAll(() => market.stop())

  const setProfile = (id: string, columns: object) =>
    market.serviceClient.from('profiles').update(columns).eq('id', id).throwOnError()

  async function join(profile?: object) {
    const { id } = await market.createUser()
    if (profile) await setProfile(id, profile)
    return id
  }

  const canSee = async (user: string | null, table: string, id: string) =>
    (await market.clientFor(user).from(table).select('id').eq('id', id)).data?.length === 1

  /** Returns the types of the member's notifications that link to this page, in alphabetical order. */
  async function toldAbout(user: string, link: string) {
    const rows = await market.asOwner<{ type: string }>(
      'select type from notifications where user_id = $1 and link = $2 order by type',
      [user, link],
    )
    return rows.map(({ type }) => type)
  }

  return { ...market, setProfile, join, canSee, toldAbout }
}
