import { readAll } from '@/lib/backend/read-all'
import type { Importer } from './imported-card'
import { measureSets } from './set-coverage'

export async function readSetCoverage({ supabase }: Pick<Importer, 'supabase'>) {
  return measureSets(
    await readAll(() => supabase.from('dozad_cards').select('code, image_url, rarity').order('code')),
  )
}
