import { useLayoutEffect, useRef } from 'react'
import { flushSync } from 'react-dom'
import { toast } from '@/lib/base/toast'
import { checkPhotoOpens } from './compress-image'
import { holdForms } from './hold-forms'
import { isPhoto, PHOTO_TYPE_ERROR } from './photo-types'

/**
 * For file pickers: hands on the chosen files, less the pictures that the browser can't open. It says so at once; the
 * upload would fail when the user no longer thinks of the photo. `place` is where the files were chosen for.
 */
export function usePhotoCheck<Place = void>(onPick: (files: File[], place: Place) => unknown) {
  // Opening a photo takes a moment, in which the page may have changed.
  const newestOnPick = useRef(onPick)
  useLayoutEffect(() => {
    newestOnPick.current = onPick
  })

  async function open(chosen: readonly File[], place: Place) {
    const files: File[] = []
    // One after another: opened, a phone's photo takes 50 MB.
    for (const file of chosen) {
      try {
        if (file.type.startsWith('image/')) await checkPhotoOpens(file)
        files.push(file)
      } catch (error) {
        toast.error(isPhoto(file) ? (error as Error).message : PHOTO_TYPE_ERROR)
      }
    }
    // At once, so that a photo chosen at the same time is added to these and does not replace them.
    if (files.length > 0) await flushSync(() => newestOnPick.current(files, place))
    // Until the page has drawn what else follows from it.
    await new Promise((resolve) => setTimeout(resolve))
    return files.length === chosen.length
  }
  return (chosen: readonly File[], place: Place) => holdForms(open(chosen, place))
}
