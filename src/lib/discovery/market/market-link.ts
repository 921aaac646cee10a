import { cutText } from '@/lib/base/cut-text'
import type { Product } from './public-sales'

/** The sales history of a product. The search keys select it, exactly as stored; the slug is for people. */
export function linkToMarket(product: Product, name = nameProduct(product)) {
  const { game, title, set_name, card_number, language, category } = product
  return {
    to: '/market/$game/$slug',
    // The router encodes it.
    params: { game, slug: cutText(name.toLowerCase().replaceAll(/\s+/g, '-'), 80) || 'item' },
    search: {
      title: title || undefined,
      set: set_name || undefined,
      num: card_number || undefined,
      lang: language || undefined,
      category: category || undefined,
    },
  } as const
}

const nameProduct = ({ set_name, card_number, title }: Product) =>
  set_name && card_number ? `${set_name}-${card_number}` : (title ?? '')
