import { toast } from '@/lib/base/toast'

/**
 * Delays submits of forms with photo fields until the chosen photos are opened: without them, the form would
 * be sent incomplete. Meanwhile, the form is locked as it was submitted. If a photo can't be opened, the user
 * is told so, and the form isn't sent.
 */
export function lockForms(arePhotosThere: Promise<boolean>) {
  async function hold(event: SubmitEvent) {
    const form = event.target as HTMLFormElement
    if (!form.querySelector('input[type=file]')) return
    event.preventDefault()
    // If other photos are opening, too, their listener must not handle this submit, but the one repeated
    // below.
    event.stopImmediatePropagation()
    const focused = document.activeElement as HTMLElement | null
    const { pathname } = location
    form.inert = true
    const isComplete = await arePhotosThere.catch(() => false)
    form.inert = false
    // Compares the path, too: the form stays connected while the next page is loading.
    if (!form.isConnected || location.pathname !== pathname)
      return toast.error("Your photo wasn't ready in time, so nothing was sent.")
    focused?.focus({ preventScroll: true })
    // Some photos are uploaded as soon as they are opened, and disable the submit button until then.
    if (isComplete && !event.submitter?.matches(':disabled')) form.requestSubmit(event.submitter)
  }
  const letGo = () => document.removeEventListener('submit', hold, true)
  document.addEventListener('submit', hold, true)
  arePhotosThere.then(letGo, letGo)
}
