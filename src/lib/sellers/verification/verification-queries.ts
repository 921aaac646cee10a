import { queryOptions } from '@tanstack/react-query'
import type { SaveAttempt } from '@/lib/backend/add-row'
import { storePhoto } from '@/lib/backend/store-photo'
import { supabase } from '@/lib/backend/supabase'

export const ID_TYPES = [
  "Driver's License",
  'Passport',
  'National ID (PhilSys)',
  'UMID',
  'PRC ID',
  'Postal ID',
  "Voter's ID",
  'SSS ID',
]

export type ApplicationDraft = {
  idType: string
  idPhoto: File | null
  selfie: File | null
  socialLink: string
  qrPhoto: File | null
  isOfAge: boolean
}

/** The member's newest application, which is the only one that counts; `null` if they have never applied. */
export const latestApplicationQuery = (userId: string) =>
  queryOptions({
    queryKey: ['my-verification', userId],
    queryFn: async () => {
      const { data } = await supabase
        .from('seller_verifications')
        .select('*')
        .eq('user_id', userId)
        .order('created_at', { ascending: false })
        .limit(1)
        .maybeSingle()
        .throwOnError()
      return data
    },
  })

/** Submits an application. The row contains the documents' paths, never a link: only admins may open them. */
export async function submitApplication(
  row: SaveAttempt,
  userId: string,
  draft: ApplicationDraft,
  signal: AbortSignal,
): Promise<void> {
  const { idType, idPhoto, selfie, qrPhoto, isOfAge } = draft
  const socialLink = draft.socialLink.trim()
  if (!idType) throw new Error('Choose your ID type')
  if (!idPhoto) throw new Error('Upload your government ID')
  if (!selfie) throw new Error('Upload your selfie holding the ID')
  if (!socialLink) throw new Error('Add a social profile link')
  if (!qrPhoto) throw new Error('Upload your GCash QR photo')
  if (!isOfAge) throw new Error('Please confirm you are of legal age')

  const store = (kind: string, photo: File) =>
    storePhoto(photo, {
      bucket: 'seller-verifications',
      name: `${userId}/${kind}-${Date.now()}`,
      maxDim: 2000,
      quality: 0.88,
      // Admins open these photos with links that soon expire. A cached copy would still open after that.
      cacheControl: '0',
      signal,
    })
  const [government_id_url, selfie_url, gcash_qr_url] = await Promise.all([
    store('id', idPhoto),
    store('selfie', selfie),
    store('gcash', qrPhoto),
  ])
  signal.throwIfAborted()
  const application = {
    id: row.id,
    user_id: userId,
    id_type: idType,
    government_id_url,
    selfie_url,
    gcash_qr_url,
    social_link: socialLink,
    legal_age_confirmed: true,
    status: 'pending',
  }
  const applications = supabase.from('seller_verifications')
  await row.store('seller_verifications', () => applications.insert(application).throwOnError())
}
