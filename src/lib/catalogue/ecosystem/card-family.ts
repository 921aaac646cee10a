/*
 * Groups the printings of one card and gives each a readable label. Candidates are first filtered
 * by code, then labelled from the part after the base code, and finally sorted, so the base name
 * can be read from the first variant.
 */
import { resolveCardImage } from '@/lib/catalogue/cards/card-images'
import type { EcoCardRow } from './eco-card'

export type CardFamily = ReturnType<typeof buildCardFamily>
export type CardVariant = CardFamily['variants'][number]

type Printing = Pick<EcoCardRow, 'code' | 'name' | 'rarity' | 'image_url' | 'holvane_image_url'>

/** Returns a card's printings, the plain one first. OP01-001_P1 belongs to OP01-001; OP01-0010 does not. */
export function buildCardFamily(baseCode: string, candidates: Printing[]) {
  const variants = candidates
    .filter(({ code }) => code === baseCode || code.startsWith(`${baseCode}_`))
    .map((printing) => ({
      code: printing.code,
      name: printing.name,
      rarity: printing.rarity,
      image_url: resolveCardImage(printing),
      variantLabel: inferVariantLabel(printing.code, baseCode, printing.rarity),
      isBase: printing.code === baseCode,
    }))
    .sort((a, b) => Number(b.isBase) - Number(a.isBase) || a.variantLabel.localeCompare(b.variantLabel))
  // Without a plain printing the name comes from the first variant by label; without any match it
  // is null.
  return { baseCode, baseName: variants[0]?.name ?? null, variants }
}

export function inferVariantLabel(code: string, baseCode: string, rarity: string | null): string {
  if (code === baseCode) return 'Base'
  // The extra 1 skips the underscore: OP01-001_P1 leaves "P1". The order of the checks below
  // matters, since the first match decides.
  const suffix = code.slice(baseCode.length + 1).toUpperCase()
  if (!suffix) return rarity || 'Variant'
  if (suffix.includes('MANGA')) return 'Manga'
  if (suffix.startsWith('SP')) return 'SP'
  // The lookahead lets "PROMO" pass on to its own check, while "P1" becomes "Parallel".
  if (/PARALLEL|^P(?!ROMO)/.test(suffix)) return 'Parallel'
  if (/ALT|AA/.test(suffix)) return 'Alt Art'
  if (suffix.includes('PROMO')) return 'Promo'
  if (/^V\d/.test(suffix)) return rarity || `Variant ${suffix}`
  return suffix.replaceAll('_', ' ')
}
