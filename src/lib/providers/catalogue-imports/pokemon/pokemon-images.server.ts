import { supabaseAdmin } from '@/lib/backend/supabase-admin.server'
import { copyImages } from '../images/copy-images.server'
import { POKEMON_IMAGES } from '../images/image-catalogues.server'

export async function copyPokemonImages(input: { cardIds?: string[]; limit: number; retryFailed?: boolean }) {
  const { errors, ...counts } = await copyImages(POKEMON_IMAGES, { ...input, ids: input.cardIds })
  return { ...counts, errors: errors.map(({ id, error }) => ({ card_id: id, error })) }
}

export async function readFailedPokemonImages() {
  const { data } = await supabaseAdmin
    .from('pokemon_cards')
    .select('card_id, name, set_id, image_large_url, image_sync_error, image_synced_at')
    .eq('image_sync_status', 'failed')
    .order('image_synced_at', { ascending: false })
    .limit(100)
    .throwOnError()
  return data
}
