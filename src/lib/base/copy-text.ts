import { toast } from './toast'

/** Copies the text to the clipboard, shows the outcome in a toast, and returns whether it worked. */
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
