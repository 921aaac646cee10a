import { toast } from '@/lib/base/toast'

/**
 * Delays submits of forms with photo fields until the chosen photos are opened: otherwise, the form would be
 * sent without them. While a submit waits, the form can't be changed. If a photo can't be opened, the user
 * sees an error, and the form isn't sent.
 */
export function lockForms(arePhotosThere: Promise<boolean>) {
  // Leaves out the forms of a page that the user opens before the photos are ready.
  const forms = [...document.forms]
  async function hold(event: SubmitEvent) {
    const form = event.target as HTMLFormElement
    if (!forms.includes(form) || !form.querySelector('input[type=file]')) return
    event.preventDefault()
    // Only one listener holds a submit. If other photos are still being opened, their listener holds the
    // submit that is repeated below.
    event.stopImmediatePropagation()
    // A second Enter can arrive before the locked form has lost focus.
    if (form.inert) return
    const focused = document.activeElement as HTMLElement | null
    const { pathname } = location
    form.inert = true
    const isComplete = await arePhotosThere.catch(() => false)
    form.inert = false
    // Compares the path, too: the form stays connected while the next page is loading.
    if (!form.isConnected || location.pathname !== pathname)
      return toast.error("Your photo wasn't ready in time, so nothing was sent.")
    // Doesn't take focus from a field elsewhere on the page.
    if (document.activeElement?.contains(focused)) focused?.focus({ preventScroll: true })
    if (isComplete) form.requestSubmit(event.submitter)
  }
  const letGo = () => document.removeEventListener('submit', hold, true)
  document.addEventListener('submit', hold, true)
  arePhotosThere.then(letGo, letGo)
}
