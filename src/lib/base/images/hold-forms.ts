import { toast } from '@/lib/base/toast'

/**
 * Opening a photo takes a moment, and a form that is sent meanwhile would go without it. So a form that takes photos waits,
 * locked as it was when its user sent it. If a photo can't be opened, they are told so, and it isn't sent.
 */
export function holdForms(arePhotosThere: Promise<boolean>) {
  async function hold(event: SubmitEvent) {
    const form = event.target as HTMLFormElement
    if (!form.querySelector('input[type=file]')) return
    event.preventDefault()
    // Of two photos that are opening, the second waits for what the first lets go.
    event.stopImmediatePropagation()
    const focused = document.activeElement as HTMLElement | null
    const { pathname } = location
    form.inert = true
    const isComplete = await arePhotosThere.catch(() => false)
    form.inert = false
    // The next page may still be loading, and the form stays until it is there.
    if (!form.isConnected || location.pathname !== pathname)
      return toast.error("Your photo wasn't ready in time, so nothing was sent.")
    focused?.focus({ preventScroll: true })
    // Some photos go up by themselves now, and their button waits for that.
    if (isComplete && !event.submitter?.matches(':disabled')) form.requestSubmit(event.submitter)
  }
  const letGo = () => document.removeEventListener('submit', hold, true)
  document.addEventListener('submit', hold, true)
  arePhotosThere.then(letGo, letGo)
}
