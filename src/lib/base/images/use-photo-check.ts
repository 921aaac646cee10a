import { useLayoutEffect, useRef } from 'react'
import { flushSync } from 'react-dom'
import { toast } from '@/lib/base/toast'
import { checkPhotoOpens } from './compress-image'
import { lockForms } from './lock-forms'
import { isPhoto, PHOTO_TYPE_ERROR } from './photo-types'

/**
 * For file pickers: passes the chosen files to `onPick`, except pictures that the browser can't open. It
 * reports those immediately, since their upload would fail only much later. `place` is what the files are
 * for.
 */
export function usePhotoCheck<Place = void>(onPick: (files: File[], place: Place) => unknown) {
  // Opening a photo takes a moment, and the page may have rerendered meanwhile.
  const newestOnPick = useRef(onPick)
  useLayoutEffect(() => {
    newestOnPick.current = onPick
  })

  async function open(chosen: readonly File[], place: Place) {
    const files: File[] = []
    // One after another, since an opened phone photo takes 50 MB.
    for (const file of chosen) {
      try {
        if (file.type.startsWith('image/')) await checkPhotoOpens(file)
        files.push(file)
      } catch (error) {
        toast.error(isPhoto(file) ? (error as Error).message : PHOTO_TYPE_ERROR)
      }
    }
    // Flushed, so that a photo chosen concurrently is added to these and does not replace them.
    if (files.length > 0) await flushSync(() => newestOnPick.current(files, place))
    // Waits until the page has rendered everything that follows from it.
    await new Promise((resolve) => setTimeout(resolve))
    return files.length === chosen.length
  }
  return (chosen: readonly File[], place: Place) => lockForms(open(chosen, place))
}
