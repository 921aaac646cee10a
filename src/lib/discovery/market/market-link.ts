import { truncateText } from '@/lib/base/truncate-text'
import type { Product } from './public-sales'

/**
 * Returns a link to a product's sales history. The search parameters identify the product and must be exactly
 * as saved; the slug is only for people to read. `card_id` and `print` are more reliable than the title, set
 * and number.
 */
export function linkToMarket(product: Product, name = nameProduct(product)) {
  const { game, title, set_name, card_number, language, category, card_id, print } = product
  return {
    to: '/market/$game/$slug',
    // The router encodes the slug.
    params: { game, slug: truncateText(name.toLowerCase().replaceAll(/\s+/g, '-'), 80) || 'item' },
    search: {
      title: title || undefined,
      set: set_name || undefined,
      num: card_number || undefined,
      lang: language || undefined,
      category: category || undefined,
      card: card_id || undefined,
      print: (card_id && print) || undefined,
    },
  } as const
}

const nameProduct = ({ set_name, card_number, title }: Product) =>
  set_name && card_number ? `${set_name}-${card_number}` : (title ?? '')
