import { z } from 'zod'
import type { SaveAttempt } from '@/lib/backend/add-row'
import { supabase } from '@/lib/backend/supabase'
import { compressImage } from '@/lib/base/images/compress-image'
import { photoExtension } from '@/lib/base/images/photo-types'
import { checkForm, orEmpty, pesos, textUpTo } from '@/lib/community/form-rules'
import { uploadListingImage } from '@/lib/listings/photos/store-listing-photos'

export const EMPTY_LF_FORM = {
  title: '',
  game: '',
  category: '',
  language: 'english',
  description: '',
  location: '',
  image: null as File | null,
  budget_min: '',
  budget_max: '',
  preferred_condition: '',
  preferred_grading_company: '',
  preferred_grade: '',
  meetup_available: false,
  shipping_accepted: true,
  urgent: false,
  cash_ready: false,
  bounty_active: false,
}

export type LfForm = typeof EMPTY_LF_FORM

const lfSchema = z
  .object({
    title: z.string().trim().min(3, 'Title is required').pipe(textUpTo('The title', 120)),
    game: z.string().min(1, 'Pick a game'),
    category: z.string().min(1, 'Pick a category'),
    language: z.string().min(1),
    description: orEmpty(textUpTo('The description', 1500)),
    location: orEmpty(textUpTo('The location', 80)),
    budget_min: orEmpty(pesos('A budget')),
    budget_max: orEmpty(pesos('A budget')),
    preferred_condition: orEmpty(z.string()),
    preferred_grading_company: orEmpty(z.string()),
    preferred_grade: orEmpty(textUpTo('The grade', 50)),
    meetup_available: z.boolean(),
    shipping_accepted: z.boolean(),
    urgent: z.boolean(),
    cash_ready: z.boolean(),
    bounty_active: z.boolean(),
  })
  .refine(
    ({ budget_min: min, budget_max: max }) => min === null || max === null || min <= max,
    'The minimum budget must not be above the maximum.',
  )

/** Returns the post's columns. Throws the form's first error. */
export const checkLfForm = (form: LfForm) => checkForm(lfSchema, form)

export async function createLfPost(row: SaveAttempt, userId: string, form: LfForm, signal: AbortSignal) {
  const checked = checkLfForm(form)
  const image = form.image && (await compressImage(form.image, { maxDim: 1200, quality: 0.85 }))
  const reference_image_url = image && (await uploadLFImage(userId, image, signal))
  signal.throwIfAborted()
  const columns = { ...checked, reference_image_url }
  const posts = supabase.from('lf_posts')
  await row.store('lf_posts', () => posts.insert({ ...columns, id: row.id, user_id: userId }).throwOnError())
}

const uploadLFImage = (userId: string, file: File, signal: AbortSignal) =>
  uploadListingImage(`${userId}/lf/${Date.now()}.${photoExtension(file)}`, file, signal)
