/*
 * Staff actions that overlap must not break rules about the table as a whole, such as that a super
 * admin remains, or that a member has one role. In each race the second call has to judge the
 * state that the first one leaves, not the state at its own start. Members are added with their
 * roles directly, and only the calls under test go through the checks.
 */
import { expect, test } from 'vitest'
import { type Call, errorsOrOk, openRaceDatabase } from '../race-database.ts'

const { asOwner, insert, addMember, atOnce } = await openRaceDatabase()

const SET_ROLE = 'select set_user_role($1, $2)'
const addSuperAdmin = () => addMember({ staffRole: 'super_admin' })
const rolesOf = (...members: string[]) =>
  asOwner('select user_id, role from user_roles where user_id = any ($1)', [members])

test('of two first super admins, one is made', async () => {
  // The rule concerns super admins anywhere in the table, so no earlier role may be left.
  await asOwner('delete from user_roles')
  const [ana, bea] = [await addMember(), await addMember()]
  await asOwner('update auth.users set email_confirmed_at = now()')
  // The function looks members up by email, so this has to match the address that addMember builds
  // from the id.
  const crown = (id: string): Call => [
    'service_role',
    'select make_first_super_admin($1)',
    [`${id}@holvane.test`],
  ]
  await atOnce(crown(ana), crown(bea))
  expect(await rolesOf(ana, bea)).toEqual([{ user_id: ana, role: 'super_admin' }])
})

test('of two super admins who remove each other, one stays', async () => {
  const [ana, bea] = [await addSuperAdmin(), await addSuperAdmin()]
  // Ana's call goes first. By the time Bea's is judged, she has lost the role that it needs.
  const outcomes = await atOnce([ana, SET_ROLE, [bea, 'user']], [bea, SET_ROLE, [ana, 'user']])
  expect(errorsOrOk(outcomes)).toEqual(['ok', 'Super Admin access required'])
  expect(await rolesOf(ana, bea)).toEqual([{ user_id: ana, role: 'super_admin' }])
})

test('of two super admins who suspend each other, one stays', async () => {
  // Super admins left by the tests above would count as well, and then neither of these two would
  // be the last.
  await asOwner('delete from user_roles')
  const [ana, bea] = [await addSuperAdmin(), await addSuperAdmin()]
  const suspend = (admin: string, member: string): Call => [
    admin,
    'update profiles set banned = true where id = $1',
    [member],
  ]
  const outcomes = await atOnce(suspend(ana, bea), suspend(bea, ana))
  // Bea is suspended first, which makes Ana the last one, so the second call is refused.
  expect(errorsOrOk(outcomes)).toEqual(['ok', "The last super admin can't be suspended."])
})

test('two promotions of one member leave one role', async () => {
  const [ana, bea, member] = [await addSuperAdmin(), await addSuperAdmin(), await addMember()]
  await atOnce([ana, SET_ROLE, [member, 'admin']], [bea, SET_ROLE, [member, 'moderator']])
  // The later promotion replaces the role of the earlier one and doesn't add a second row.
  expect(await rolesOf(member)).toEqual([{ user_id: member, role: 'moderator' }])
})

test('two strikes at once are counted as two', async () => {
  const [moderator, seller] = [await addMember({ staffRole: 'moderator' }), await addMember()]
  const strike = `select add_seller_strike($1, 'No-show', 'minor') as total`
  const outcomes = await atOnce([moderator, strike, [seller]], [moderator, strike, [seller]])
  // The totals show that the second strike has seen the first. Two counts made without regard to
  // each other would both return 1.
  expect(outcomes.flatMap(({ rows }) => rows)).toEqual([{ total: 1 }, { total: 2 }])
})

test('a member is no longer verified after both their approvals were revoked concurrently', async () => {
  const [admin, user_id] = [await addMember({ staffRole: 'admin' }), await addMember({ verified: true })]
  const papers = { id_type: 'Passport', government_id_url: 'id', selfie_url: 'me', social_link: 'me' }
  const approved = { ...papers, user_id, legal_age_confirmed: true, status: 'approved' }
  // Two approved applications for one member, inserted directly, so that either one alone would
  // justify the verified mark.
  const [first, second] = [
    await insert('seller_verifications', approved),
    await insert('seller_verifications', approved),
  ]
  const reject = `update seller_verifications set status = 'rejected' where id = $1`
  // If each call saw only its own change, it would find the other approval still in place and
  // leave the member verified.
  expect(errorsOrOk(await atOnce([admin, reject, [first]], [admin, reject, [second]]))).toEqual(['ok', 'ok'])
  expect(await asOwner('select verified from profiles where id = $1', [user_id])).toEqual([
    { verified: false },
  ])
})
