import { toast } from './toast'

/** Says in a toast how it went, and answers whether the text is in the clipboard. */
export async function copyText(
  text: string,
  messages: { copied: string; refused: string },
): Promise<boolean> {
  try {
    await navigator.clipboard.writeText(text)
    toast.success(messages.copied)
    return true
  } catch {
    toast.error(messages.refused)
    return false
  }
}
