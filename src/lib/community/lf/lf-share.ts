import { CONDITIONS, GAMES, LF_CATEGORIES } from '@/data/marketplace'
import { serverTimeoutSignal } from '@/lib/app/router/limit-reads'
import { CANONICAL_SITE_URL } from '@/lib/app/site'
import { supabase } from '@/lib/backend/supabase'
import { labelOf } from '@/lib/listings/labels'
import { absoluteUrl, type ShareCard, shareHead } from '@/lib/listings/page/share-preview'
import { describeBudget } from './lf-post'

const DEFAULT_TITLE = 'Holvane Looking-For Post'
const DEFAULT_IMAGE = `${CANONICAL_SITE_URL}/holvane-logo.png`

export const lfShareUrl = (id: string) => `${CANONICAL_SITE_URL}/share/lf/${encodeURIComponent(id)}`

/** Loads the preview of a shared post. If a visitor can't read the post, returns the preview of the board. */
export async function loadLfShare(id: string): Promise<ShareCard> {
  const { data: post } = await supabase
    .from('lf_posts')
    .select(
      'id, title, game, category, language, location, budget_min, budget_max, preferred_condition, reference_image_url',
    )
    .eq('id', id)
    .abortSignal(serverTimeoutSignal())
    .maybeSingle()
  const facts = post && [
    'LF',
    describeBudget(post, 'share'),
    post.location,
    post.language.toUpperCase(),
    labelOf(LF_CATEGORIES, post.category),
    labelOf(CONDITIONS, post.preferred_condition),
    labelOf(GAMES, post.game),
  ]
  return {
    id,
    title: post?.title || DEFAULT_TITLE,
    description: facts?.filter(Boolean).join(' · ') ?? 'Browse Looking-For posts on Holvane.',
    image: post?.reference_image_url ? absoluteUrl(post.reference_image_url) : DEFAULT_IMAGE,
    url: lfShareUrl(id),
    target: `${CANONICAL_SITE_URL}/lf/${encodeURIComponent(id)}`,
  }
}

export const lfShareHead = (card: ShareCard) => shareHead({ ...card, title: `LF: ${card.title}` })
