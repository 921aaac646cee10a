/** A search is typed again in a second, and the others are a tap each. */
const CHEAP = ['search', 'checkbox', 'radio']

const typedInto = new Set<HTMLInputElement | HTMLTextAreaElement>()
let photoPickedOn: string | undefined

/** Call this before the app mounts. */
export function rememberInput() {
  const onInput = ({ target }: Event) => {
    if (!(target instanceof HTMLInputElement || target instanceof HTMLTextAreaElement)) return
    for (const field of typedInto) if (!field.isConnected) typedInto.delete(field)
    if (target.type === 'file') photoPickedOn = window.location.pathname
    else if (!CHEAP.includes(target.type)) typedInto.add(target)
  }
  document.addEventListener('input', onInput, true)
}

/** The address keeps what filters hold: a page that is loaded again shows it again. */
export const isNoFilter = (field: Element) => !field.closest('search, [role=search]')

/** For a page that starts anew in its place. */
export function forgetInput() {
  typedInto.clear()
  photoPickedOn = undefined
}

/**
 * Whether the open page holds a text or a photo that would be lost with it. A form that keeps its user from leaving
 * holds something, too: the browser's own question before it leaves a page tells.
 */
export function holdsInput(counts: (field: Element) => boolean = () => true): boolean {
  return (
    photoPickedOn === window.location.pathname ||
    [...typedInto].some((field) => field.isConnected && field.value.trim() !== '' && counts(field)) ||
    !window.dispatchEvent(new Event('beforeunload', { cancelable: true }))
  )
}
