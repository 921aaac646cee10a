import { supabase } from '@/lib/backend/supabase'
import { messageOf } from '@/lib/base/message-of'
import { toJson } from '../format-error'
import type { OutputName, Workbench } from './workbench'

const TEST_NOTIFICATION = {
  type: 'message',
  title: 'Holvane debug push',
  body: 'If you see this on your phone, FCM works.',
  link: '/debug/push',
}

const readUser = async () => (await supabase.auth.getUser()).data.user

export async function refreshTokens({ note }: Workbench) {
  const user = await readUser()
  if (!user) return note({ user: undefined, tokens: '[]' })
  const { data, error } = await supabase
    .from('user_push_tokens')
    .select('token, platform, is_active, created_at, last_seen_at')
    .eq('user_id', user.id)
    .order('created_at', { ascending: false })
  note({ user: user.email || user.id, tokens: toJson(error ? [{ error: error.message }] : data, 2) })
}

/** Adds a test notification. The database then calls the fan-out, as for any notification. */
export async function insertTestNotification({ note }: Workbench) {
  note({ resultLine: 'sending…' })
  const user = await readUser()
  if (!user) return note({ resultLine: 'not logged in' })
  const { data, error } = await supabase
    .from('notifications')
    .insert({ user_id: user.id, ...TEST_NOTIFICATION })
    .select('id')
    .single()
  note({
    resultLine: error
      ? `insert error: ${error.message}`
      : `notification inserted id=${data.id} (fanout should send FCM)`,
  })
}

/** Returns an action that runs a test on the server and notes its report. */
export function askServer(output: OutputName, meanwhile: string, test: () => Promise<unknown>) {
  return async ({ note }: Workbench) => {
    note({ [output]: meanwhile })
    try {
      note({ [output]: toJson(await test(), 2) })
    } catch (error) {
      note({ [output]: `error: ${messageOf(error)}` })
    }
  }
}
