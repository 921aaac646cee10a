import { toast } from './toast'

/** Opens the device's share sheet, or copies the URL if there is none. */
export async function sharePage(title: string, url: string): Promise<void> {
  try {
    if (typeof navigator.share === 'function') return await navigator.share({ title, url })
    await navigator.clipboard.writeText(url)
    toast.success('Link copied')
  } catch {
    // Usually, the user has just closed the share sheet.
  }
}
