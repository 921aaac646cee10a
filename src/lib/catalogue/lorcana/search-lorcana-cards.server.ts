import type { Json } from '@/lib/backend/database-types'
import { holdsText } from '@/lib/backend/literal-search'
import { supabaseAdmin } from '@/lib/backend/supabase-admin.server'
import { humanizeVariantName, pickVariantImages, readVariantNames } from './lorcana-variants'

const SEARCHED = [
  'scrydex_id',
  'name',
  'version',
  'expansion_name',
  'expansion_id',
  'expansion_code',
  'number',
  'rarity',
]

/** Finds cards, with one hit for each of their prints. */
export async function findLorcanaPrints(query: string, limit: number) {
  const text = query.trim()
  if (!text) return []
  const { data } = await supabaseAdmin
    .from('lorcana_scrydex_cards')
    .select(
      `scrydex_id, name, version, number, rarity, supertype, ink_types, language, expansion_id, expansion_name,
      expansion_code, images, variants`,
    )
    .or(SEARCHED.map((column) => holdsText(column, text)).join(','))
    .order('name')
    .order('scrydex_id')
    .limit(limit)
    .throwOnError()

  return data
    .flatMap(({ images, variants, ...card }) =>
      readVariantNames(variants).map((variant_name) => {
        const { small, large } = pickVariantImages(images, variants, variant_name)
        return {
          ...card,
          variant_name,
          display_title: titleOf(card, variant_name),
          ink_types: readTexts(card.ink_types),
          language: card.language || 'en',
          image_small: small,
          image_large: large,
        }
      }),
    )
    .slice(0, limit)
}

function titleOf(
  card: { scrydex_id: string; name: string | null; version: string | null },
  variantName: string | null,
): string {
  const name = card.name || card.scrydex_id
  const title = card.version ? `${name} — ${card.version}` : name
  const label = humanizeVariantName(variantName)
  return label && label !== 'Normal' ? `${title} (${label})` : title
}

function readTexts(value: Json): string[] {
  const texts = Array.isArray(value) ? value : [value]
  return texts.filter((text) => typeof text === 'string' && text.trim()).map((text) => String(text).trim())
}
