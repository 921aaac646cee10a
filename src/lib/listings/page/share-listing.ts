import { CANONICAL_SITE_URL } from '@/lib/app/site'

export const shareUrl = (id: string) => `${CANONICAL_SITE_URL}/share/listing/${encodeURIComponent(id)}`

/**
 * Opens the device's share sheet. If there is none, or it fails, copies the URL instead. Throws if copying
 * fails, too.
 */
export async function shareListing(id: string, title: string): Promise<'shared' | 'cancelled' | 'copied'> {
  const url = shareUrl(id)
  if (typeof navigator.share === 'function') {
    try {
      await navigator.share({ title, text: `Check out "${title}" on Holvane`, url })
      return 'shared'
    } catch (error) {
      if (error instanceof Error && error.name === 'AbortError') return 'cancelled'
    }
  }
  try {
    await navigator.clipboard.writeText(url)
  } catch {
    copyThroughField(url)
  }
  return 'copied'
}

/** Copies text in browsers that deny scripts access to the clipboard, such as those inside other apps. */
function copyThroughField(text: string) {
  const field = document.createElement('textarea')
  field.value = text
  field.readOnly = true
  field.style.cssText = 'position:fixed;top:0;opacity:0;pointer-events:none'
  document.body.append(field)
  try {
    field.select()
    if (!document.execCommand('copy')) throw new Error('The browser blocked copying.')
  } finally {
    field.remove()
  }
}
