/*
 * Holds the texts and both photos of a new showcase item until they are saved as one row. A photo
 * is uploaded as soon as it is picked, so saving sends only its URL. The checks run inside the
 * mutation, which turns a missing title or front photo into an ordinary save error. The draft is
 * cleared only after a successful save, so a failed one can be tried again.
 */
import { useMutation } from '@tanstack/react-query'
import { useState } from 'react'
import { toast } from '@/lib/base/toast'
import { createShowcaseItem, uploadShowcasePhoto } from './showcase-queries'
import { useShowcaseAddition } from './use-showcase-change'

const EMPTY = { title: '', caption: '', label: 'none' }

export type ShowcaseDraft = ReturnType<typeof useShowcaseDraft>

/**
 * The draft of a new item with photos. Its state is outside the dialog's content, so that closing the dialog
 * doesn't lose it.
 */
export function useShowcaseDraft(userId: string, onSaved: () => void) {
  const [texts, setTexts] = useState(EMPTY)
  const front = usePhotoUpload(userId)
  const back = usePhotoUpload(userId)
  const filled = { ...texts, image_url: front.url, back_image_url: back.url }
  const saving = useShowcaseAddition(userId, async (item: typeof filled, row) => {
    const title = item.title.trim()
    if (!title) throw new Error('Add a title')
    if (!item.image_url) throw new Error('Add a front photo')
    await createShowcaseItem(row, { ...item, title, caption: item.caption.trim() || null, user_id: userId })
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
    save: () => saving.mutate(filled, { onSuccess: finish }),
  }
}

/** Uploads a photo as soon as it is picked. */
function usePhotoUpload(userId: string) {
  const upload = useMutation({
    mutationFn: (file: File) => uploadShowcasePhoto(file, userId),
    onError: (error) => toast.error(error.message || 'Upload failed'),
  })
  // The mutation's own result is the photo's state. Picking another file starts with no data, so
  // `url` is null until that upload succeeds.
  return {
    url: upload.data ?? null,
    uploading: upload.isPending,
    onPick: upload.mutateAsync,
    onClear: upload.reset,
  }
}
