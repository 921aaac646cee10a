import { randomUUID } from 'node:crypto'
import { existsSync, readFileSync } from 'node:fs'
import { join } from 'node:path'
import { hashPassword } from '../auth/passwords.ts'
import { createUser } from '../auth/users.ts'
import type { Database } from '../database/database.ts'
import { type Settings, writePrivately } from '../settings.ts'

/** One account for each kind of user, all with the same password. */
export const DEMO_ACCOUNTS = [
  {
    email: 'admin@holvane.test',
    name: 'Isabel Cruz',
    role: 'super_admin',
    profile: { bio: 'Runs Holvane.', location: 'Makati', favorite_games: ['one_piece'] },
  },
  {
    email: 'moderator@holvane.test',
    name: 'Paolo Lim',
    role: 'moderator',
    profile: { bio: 'Looks after listings and reports.', location: 'Quezon City' },
  },
  {
    email: 'seller@holvane.test',
    name: 'Kanto Cards PH',
    role: null,
    profile: {
      bio: 'Singles and slabs since 2016. Every card is sleeved, top-loaded and shipped the next day.',
      location: 'Quezon City',
      favorite_games: ['pokemon', 'one_piece'],
      preferred_meetup_area: 'SM North EDSA',
      preferred_shipping: ['ships_jnt', 'ships_lbc'],
      verified: true,
      seller_tier: 'verified',
    },
  },
  {
    email: 'buyer@holvane.test',
    name: 'Miguel Tan',
    role: null,
    profile: {
      bio: 'Building a set of every Straw Hat leader.',
      location: 'Cebu City',
      favorite_games: ['one_piece', 'riftbound'],
      preferred_meetup_area: 'Ayala Center Cebu',
    },
  },
  {
    email: 'bidder@holvane.test',
    name: 'Bea Navarro',
    role: null,
    profile: {
      bio: 'Bids in the last minute.',
      location: 'Pasig',
      favorite_games: ['pokemon'],
      verified: true,
    },
  },
] as const

export async function seedDemoAccounts(database: Database, password: string) {
  const passwordHash = await hashPassword(password)
  await database.asOwner(async (query) => {
    for (const { email, name, role, profile } of DEMO_ACCOUNTS) {
      const metadata = { display_name: name }
      const user = await createUser(query, {
        email,
        passwordHash,
        isConfirmed: true,
        provider: 'email',
        metadata,
      })
      await query(
        `update public.profiles p set (bio, location, favorite_games, preferred_meetup_area, preferred_shipping,
           verified, seller_tier) = (select f.bio, f.location, f.favorite_games, f.preferred_meetup_area,
           f.preferred_shipping, f.verified, f.seller_tier from jsonb_populate_record(p, $2) f)
         where id = $1`,
        [user.id, profile],
      )
      if (role) await query('insert into public.user_roles (user_id, role) values ($1, $2)', [user.id, role])
    }
  })
}

const passwordFile = (dataDir: string) => join(dataDir, 'demo-password')

/** Returns the password for new demo accounts, and saves it where only the owner of the data can read it. */
export function chooseDemoPassword(dataDir: string, wanted = process.env.DEMO_PASSWORD): string {
  const file = passwordFile(dataDir)
  const password = wanted || (existsSync(file) ? readFileSync(file, 'utf8') : randomUUID().slice(0, 13))
  writePrivately(file, password)
  return password
}

/** Returns the emails and the password of the demo accounts, as text for the terminal. */
export function describeDemoAccounts({ dataDir }: Settings): string {
  const emails = DEMO_ACCOUNTS.map(({ email }) => email).join(', ')
  return [`Demo accounts:  ${emails}`, `Their password: ${readFileSync(passwordFile(dataDir), 'utf8')}`].join(
    '\n',
  )
}
