import { useMutation } from '@tanstack/react-query'
import { useState } from 'react'
import { toast } from '@/lib/base/toast'
import { createShowcaseItem, uploadShowcasePhoto } from './showcase-queries'
import { useShowcaseChange } from './use-showcase-change'

const EMPTY = { title: '', caption: '', label: 'none' }

export type ShowcaseDraft = ReturnType<typeof useShowcaseDraft>

/** A new item from photos. It is held outside the dialog's content, so that closing the dialog loses nothing. */
export function useShowcaseDraft(userId: string, onSaved: () => void) {
  const [texts, setTexts] = useState(EMPTY)
  const front = usePhotoUpload(userId)
  const back = usePhotoUpload(userId)
  const saving = useShowcaseChange(userId, async (_input, row) => {
    const title = texts.title.trim()
    if (!title) throw new Error('Add a title')
    if (!front.url) throw new Error('Add a front photo')
    const caption = texts.caption.trim() || null
    const photos = { image_url: front.url, back_image_url: back.url }
    await createShowcaseItem(row, { user_id: userId }, { title, caption, label: texts.label, ...photos })
    return 'Added to showcase'
  })

  function finish() {
    setTexts(EMPTY)
    front.onClear()
    back.onClear()
    onSaved()
  }

  return {
    ...texts,
    change: (changes: Partial<typeof EMPTY>) => setTexts({ ...texts, ...changes }),
    front,
    back,
    isSaving: saving.isPending,
    save: () => saving.mutate(undefined, { onSuccess: finish }),
  }
}

/** A photo goes up as soon as it is picked. */
function usePhotoUpload(userId: string) {
  const upload = useMutation({
    mutationFn: (file: File) => uploadShowcasePhoto(file, userId),
    onError: (error) => toast.error(error.message || 'Upload failed'),
  })
  return {
    url: upload.data ?? null,
    uploading: upload.isPending,
    onPick: upload.mutate,
    onClear: upload.reset,
  }
}
