import { describe, expect, test } from 'vitest'
import { inHours, openCommunity } from './community.ts'

const market = await openCommunity()
const { buyer, other, moderator, admin, asOwner, clientFor, join, insert, canSee, toldAbout } = market

async function joinAsBreaker(profile?: object) {
  const user_id = await join(profile)
  expect((await insert(admin, 'breaker_access', { user_id })).error).toBeNull()
  return user_id
}
const accessOf = async (user: string) =>
  (await clientFor(null).from('breaker_access').select().eq('user_id', user).maybeSingle()).data

describe('applications', () => {
  const bio = 'Box breaks every Friday night.'
  const form = {
    breaker_name: 'Rip City',
    platform: 'tiktok',
    profile_url: 'https://live.example',
    games: ['mtg'],
    bio,
  }
  const apply = (user: string, columns: object = {}) =>
    insert(user, 'breaker_applications', { ...form, user_id: user, ...columns })
  const decide = (user: string, id: string, status: string) =>
    clientFor(user)
      .from('breaker_applications')
      .update({ status, review_notes: 'Noted' })
      .eq('id', id)
      .select()
  const withdraw = async (user: string, id: string) =>
    (await clientFor(user).from('breaker_applications').delete().eq('id', id).select()).data?.length === 1

  test.each<[string, object, object?]>([
    ['for somebody else', { user_id: other }],
    ['that approves itself', { status: 'approved' }],
    ['with a script for a page', { profile_url: 'javascript:alert(1)' }],
    ['with a script for a sample', { sample_url: 'javascript:alert(1)//https://a' }],
    ['of a banned member', {}, { banned: true }],
  ])('one %s is refused', async (_, columns, profile) => {
    expect((await apply(await join(profile), columns)).error).not.toBeNull()
  })

  test('are private, one for each member, and decided by admins, which gives or takes access', async () => {
    const applicant = await join()
    const { id } = (await apply(applicant)).data
    expect((await apply(applicant)).error?.message).toBe('You have already applied.')
    expect(await canSee(other, 'breaker_applications', id)).toBe(false)
    expect(await toldAbout(admin, '/admin?tab=breakers')).toEqual(['admin_breaker_application'])
    for (const user of [applicant, moderator]) expect((await decide(user, id, 'approved')).data).toEqual([])

    expect((await decide(admin, id, 'approved')).data).toMatchObject([
      { reviewed_by: admin, reviewed_at: expect.any(String) },
    ])
    expect(await accessOf(applicant)).toMatchObject({ bio, favorite_games: ['mtg'], verified: false })
    expect(await withdraw(applicant, id)).toBe(false)

    await decide(admin, id, 'suspended')
    expect(await accessOf(applicant)).toBeNull()
    expect(await withdraw(applicant, id)).toBe(false)
    expect(
      await asOwner('select type, body from notifications where user_id = $1 order by type', [applicant]),
    ).toEqual([
      { type: 'breaker_application_approved', body: null },
      { type: 'breaker_application_suspended', body: 'Noted' },
    ])
  })

  test('a rejected one can be withdrawn, and an approval keeps the access that was there', async () => {
    const breaker = await joinAsBreaker()
    await clientFor(admin).from('breaker_access').update({ verified: true }).eq('user_id', breaker)
    const { id } = (await apply(breaker)).data
    await decide(admin, id, 'rejected')
    expect(await withdraw(other, id)).toBe(false)
    expect(await withdraw(breaker, id)).toBe(true)
    await decide(admin, (await apply(breaker)).data.id, 'approved')
    expect(await accessOf(breaker)).toMatchObject({ verified: true })
  })
})

test('nobody but an admin makes or verifies a breaker', async () => {
  for (const user of [buyer, moderator]) {
    expect((await insert(user, 'breaker_access', { user_id: user })).error?.code).toBe('42501')
  }
  const breaker = await joinAsBreaker()
  await clientFor(breaker).from('breaker_access').update({ verified: true }).eq('user_id', breaker)
  expect(await accessOf(breaker)).toMatchObject({ verified: false })
})

describe('breaks', () => {
  const stream = { title: 'Case break', platform: 'twitch', stream_url: 'https://live.example/1' }
  const goLive = (user: string, columns: object = {}) =>
    insert(user, 'breaks', { ...stream, breaker_id: user, ends_at: inHours(2), ...columns })
  const change = (user: string | null, id: string, columns: object) =>
    clientFor(user).from('breaks').update(columns).eq('id', id).select().maybeSingle()

  test('start immediately, last six hours at most, and need a breaker and web URLs', async () => {
    const breaker = await joinAsBreaker()
    const refused = [
      await goLive(buyer),
      await goLive(await joinAsBreaker({ banned: true })),
      await goLive(breaker, { breaker_id: buyer }),
      await goLive(breaker, { ends_at: inHours(7) }),
      await goLive(breaker, { stream_url: 'javascript:alert(1)' }),
      await goLive(breaker, { thumbnail_url: 'data:image/png,' }),
    ]
    expect(refused.map(({ data }) => data)).toEqual(Array(6).fill(null))

    const { data } = await goLive(breaker, { status: 'ended', starts_at: inHours(48), ends_at: inHours(49) })
    expect(data.status).toBe('live')
    expect(data.ends_at < inHours(2)).toBe(true)
  })

  test('are ended by their breaker or an admin, and changed in no other way', async () => {
    const breaker = await joinAsBreaker()
    for (const ender of [breaker, admin]) {
      const { id } = (await goLive(breaker)).data
      for (const user of [null, other, moderator])
        expect((await change(user, id, { status: 'ended' })).data).toBeNull()
      expect((await change(ender, id, { ends_at: inHours(99) })).data).toBeNull()
      expect((await change(ender, id, { status: 'ended' })).data.ends_at < inHours(1)).toBe(true)
      expect((await change(ender, id, { status: 'live' })).data).toBeNull()
      await asOwner(`update breaks set status = 'removed' where id = $1`, [id])
      expect(await canSee(other, 'breaks', id)).toBe(false)
    }
  })

  test('notify followers, and a visitor can close overdue ones and read the totals', async () => {
    const breaker_id = await joinAsBreaker()
    expect((await insert(other, 'breaker_follows', { breaker_id, user_id: buyer })).error?.code).toBe('42501')
    const { data: follow } = await insert(buyer, 'breaker_follows', { breaker_id, user_id: buyer })
    expect(await canSee(breaker_id, 'breaker_follows', follow.id)).toBe(false)
    const { id } = (await goLive(breaker_id)).data
    expect(await toldAbout(buyer, `/breakers/${breaker_id}`)).toEqual(['seller_update_break_live'])

    await goLive(breaker_id)
    await asOwner(`update breaks set ends_at = now() - interval '1 second' where id = $1`, [id])
    await clientFor(null).rpc('close_overdue_breaks').throwOnError()
    expect((await clientFor(null).from('breaker_totals').select().match({ breaker_id })).data).toEqual([
      { breaker_id, followers: 1, successful_breaks: 1, total_breaks: 2 },
    ])
  })
})

describe('events', () => {
  const event = { title: 'Trade Night', event_type: 'trade_night', region: 'Cebu', starts_at: inHours(24) }
  const post = (user: string, columns: object = {}) =>
    insert(user, 'events', { ...event, organizer_id: user, ...columns })

  test.each<[string, () => Promise<string>, boolean]>([
    ['a verified member', () => join({ verified: true }), true],
    ['a trusted seller', () => join({ seller_tier: 'trusted' }), true],
    ['a breaker', joinAsBreaker, true],
    ['a moderator', async () => moderator, true],
    ['a seller of the tier "verified"', () => join({ seller_tier: 'verified' }), false],
    ['a verified member who is banned', () => join({ verified: true, banned: true }), false],
  ])('%s is offered what the table accepts', async (_, makeUser, isAllowed) => {
    const user = await makeUser()
    expect((await clientFor(user).rpc('can_create_events')).data).toBe(isAllowed)
    expect((await post(user)).data?.status).toBe(isAllowed ? 'approved' : undefined)
  })

  test("can't be posted or reported in another member's name, and only staff hear of the reports", async () => {
    expect((await post(moderator, { organizer_id: buyer })).error?.code).toBe('42501')
    expect((await post(moderator, { starts_at: 'infinity' })).error?.code).toBe('23514')
    const report = { event_id: (await post(moderator)).data.id, reporter_id: buyer, reason: 'Cancelled' }
    expect((await clientFor(other).from('event_reports').insert(report)).error?.code).toBe('42501')
    await clientFor(buyer).from('event_reports').insert(report).throwOnError()
    expect((await clientFor(other).from('event_reports').select()).data).toEqual([])
    expect((await clientFor(moderator).from('event_reports').select()).data).toMatchObject([report])
    expect(await toldAbout(moderator, '/events')).toEqual(['admin_open_report'])
    await asOwner(`update events set status = 'removed' where id = $1`, [report.event_id])
    expect(await canSee(buyer, 'events', report.event_id)).toBe(false)
  })
})
