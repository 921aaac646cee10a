// The reads that the portfolio bench measures. The bench loads this file through Vite, which resolves the
// app's imports.
import { supabaseAdmin } from '@/lib/backend/supabase-admin.server'
import { readSummary } from '@/lib/collector/portfolio/holdings.server'
import { saveShare } from '@/lib/collector/portfolio/share/own-share.server'
import { readPublicShare } from '@/lib/collector/portfolio/share/public-share.server'
import { ShareInput } from '@/lib/collector/portfolio/share/share-schema'

export async function prepareReads(userId: string) {
  const caller = { supabase: supabaseAdmin, userId }
  const { shareToken } = await saveShare(ShareInput.parse({}), caller)
  return {
    summary: () => readSummary(caller, Date.now()),
    visit: () => readPublicShare(shareToken, Date.now()),
  }
}
