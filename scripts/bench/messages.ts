/*
 * Fills the messages table in two stages and times the same reads after each, as members of a test
 * backend. One member's messages stay the same while those of others grow, which separates the
 * cost of a large table from the cost of a large inbox of one's own. At the end, it times how long
 * a new message takes to reach a subscribed recipient. The stages must run in this order, because
 * the second adds to the rows of the first.
 */
import { setTimeout } from 'node:timers/promises'
import type { SupabaseClient } from '@supabase/supabase-js'
import { startTestBackend, type TestBackend } from '../../local-backend/testing/start-test-backend.ts'
import { measureMedian } from './measure.ts'

const MEMBERS = 50

/** Measures how fast the inbox and a thread load as the table grows, and how soon a message arrives. */
export async function benchMessages(): Promise<string[]> {
  const backend = await startTestBackend()
  try {
    const members: string[] = []
    while (members.length < MEMBERS) members.push((await backend.createUser()).id)
    const [quiet, busy, peer, ...crowd] = members as [string, string, string, ...string[]]

    // These 500 messages are all that `quiet` ever has, so its two results differ only by what
    // other members add. The first stage stores 500 + 500 + 1,000 = 2,000 messages.
    await storeMessages(backend, 500, [quiet], [peer])
    await storeMessages(backend, 500, [busy], [peer])
    await storeMessages(backend, 1000, crowd.slice(0, 20), crowd.slice(20))
    // The first round only warms up.
    await timeReads(backend.clientFor(quiet), peer)
    const few = await timeReads(backend.clientFor(quiet), peer)

    // Brings `busy` to 500 + 19,500 = 20,000 messages, and the table to 2,000 + 19,500 + 178,500 =
    // 200,000.
    await storeMessages(backend, 19_500, [busy], [peer, ...crowd.slice(0, 8)])
    await storeMessages(backend, 178_500, crowd.slice(0, 20), crowd.slice(20))
    // Waits until connections that timed out during the inserts have closed.
    await setTimeout(500)
    const many = await timeReads(backend.clientFor(quiet), peer)
    const manyOwn = await timeReads(backend.clientFor(busy), peer)
    // The delivery is timed while this array is built, so it ends before `finally` stops the
    // backend.
    return [
      `Among 2,000 messages: ${few}; among 200,000: ${many}; with 20,000 of them one's own: ${manyOwn}`,
      `From sending a message to the other side's event: ${(await timeDelivery(backend, busy, peer)).toFixed(1)} ms`,
    ]
  } finally {
    await backend.stop()
  }
}

/** Adds messages back and forth between two groups without a common member. They cause no notifications. */
function storeMessages({ database }: TestBackend, count: number, these: string[], those: string[]) {
  return database.asOwner(async (query) => {
    // Turns off the triggers defined on the table, but not the internal ones that check foreign
    // keys, so the members must exist.
    await query('alter table messages disable trigger user')
    // Neighbouring rows share n / 2 and thus the same two members, while n % 2 swaps their roles:
    // rows 2 and 3 are a message and its reply. The remainder by each group's size walks through
    // its members in turn. An array in a template string is joined by commas, which gives the
    // Postgres array literal that the casts expect.
    await query(
      `insert into messages (sender_id, recipient_id, body, read_at, created_at)
       select pair[1 + n % 2], pair[2 - n % 2], 'Is this still available? ' || n, now(), now() - n * interval '1 minute'
       from generate_series(1, $1::int) n, lateral (select array[
         ($2::uuid[])[1 + n / 2 % cardinality($2::uuid[])], ($3::uuid[])[1 + n / 2 % cardinality($3::uuid[])]
       ] as pair) sides`,
      [count, `{${these}}`, `{${those}}`],
    )
    await query('alter table messages enable trigger user')
    await query('analyze')
  })
}

/** Measures how long the inbox and a thread take to load, with the same queries as on their pages. */
async function timeReads(client: SupabaseClient, peer: string): Promise<string> {
  const inbox = await measureMedian(() => client.rpc('list_conversations').throwOnError())
  const thread = await measureMedian(async () => {
    const { data } = await client
      .rpc('list_thread', { _peer_id: peer })
      .select(
        '*, offer:offers(id, listing_id, listing_title, buyer_id, seller_id, amount, status, from_role)',
      )
      .order('created_at')
      .throwOnError()
    // Guards the meaning of the result, which is reported as a thread of 500, even for `busy`, who
    // shares more messages than that with `peer`.
    if (data.length !== 500) throw new Error(`The thread has ${data.length} messages.`)
  })
  return `inbox ${inbox.toFixed(1)} ms, thread of 500 ${thread.toFixed(1)} ms`
}

async function timeDelivery(backend: TestBackend, sender_id: string, recipient_id: string): Promise<number> {
  const [sender, recipient] = [backend.clientFor(sender_id), backend.clientFor(recipient_id)]
  // The subscription calls whatever function this variable holds, so one channel serves all runs.
  let onArrival = () => {}
  await recipient.realtime.setAuth()
  // Waits until the channel is joined, because a message sent earlier could go unnoticed. A later
  // status such as CLOSED changes nothing, as a promise settles once.
  await new Promise<void>((resolve, reject) => {
    recipient
      .channel('bench')
      .on('postgres_changes', { event: 'INSERT', schema: 'public', table: 'messages' }, () => onArrival())
      .subscribe((status, error) =>
        status === 'SUBSCRIBED' ? resolve() : reject(error ?? new Error(status)),
      )
  })
  const time = await measureMedian(async () => {
    // Is set up before the insert, because the event can arrive before the insert's own answer.
    const arrived = new Promise<void>((resolve) => {
      onArrival = resolve
    })
    await sender.from('messages').insert({ sender_id, recipient_id, body: 'Hello' }).throwOnError()
    await arrived
  })
  await recipient.removeAllChannels()
  return time
}
