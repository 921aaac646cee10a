import { useLayoutEffect, useRef } from 'react'
import { flushSync } from 'react-dom'
import { toast } from '@/lib/base/toast'
import { checkPhotoOpens } from './compress-image'
import { lockForms } from './lock-forms'
import { isPhoto, PHOTO_TYPE_ERROR } from './photo-types'

/**
 * Returns a handler for file pickers. It passes the chosen files to `onPick`, except pictures that the
 * browser can't open: it reports those immediately, since their upload would fail only much later. `place`
 * tells what the files are for.
 */
export function usePhotoCheck<Place = void>(onPick: (files: File[], place: Place) => unknown) {
  // Opening a photo takes a moment, and the page may rerender before it is done.
  const newestOnPick = useRef(onPick)
  useLayoutEffect(() => {
    newestOnPick.current = onPick
  })

  async function open(chosen: readonly File[], place: Place) {
    const files: File[] = []
    // Opens one after another, since an opened phone photo takes 50 MB of memory.
    for (const file of chosen) {
      try {
        if (file.type.startsWith('image/')) await checkPhotoOpens(file)
        files.push(file)
      } catch (error) {
        toast.error(isPhoto(file) ? (error as Error).message : PHOTO_TYPE_ERROR)
      }
    }
    // Updates the state immediately, so that photos chosen concurrently are added to these and don't replace
    // them.
    if (files.length > 0) await flushSync(() => newestOnPick.current(files, place))
    // Waits until the page has rendered the new photos, since a delayed submit is repeated right after this.
    await new Promise((resolve) => setTimeout(resolve))
    return files.length === chosen.length
  }
  return (chosen: readonly File[], place: Place) => lockForms(open(chosen, place))
}
