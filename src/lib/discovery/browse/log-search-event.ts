import { supabase } from '@/lib/backend/supabase'

/** Records a search in the background, so that admins see what people look for. Errors are ignored. */
export async function logSearchEvent(text: string): Promise<void> {
  const query = text.trim().toLowerCase().slice(0, 120)
  if (query.length < 2) return
  const { data } = await supabase.auth.getSession()
  await supabase.from('search_events').insert({ query, user_id: data.session?.user.id ?? null })
}
