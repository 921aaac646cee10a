import { toast } from '@/lib/base/toast'

export type ChatPhoto = { src: string; alt?: string }

export const fileNameOf = (src: string) => src.split('?')[0]?.split('/').at(-1) || 'image.jpg'

/**
 * Fetches the photo first, since the `download` attribute has no effect on links to other hosts. If that
 * fails, the photo opens in a new tab.
 */
export async function downloadPhoto({ src }: ChatPhoto) {
  try {
    const response = await fetch(src, { mode: 'cors' })
    if (!response.ok) throw new Error(`The photo answered ${response.status}`)
    const link = document.createElement('a')
    link.href = URL.createObjectURL(await response.blob())
    link.download = fileNameOf(src)
    link.click()
    URL.revokeObjectURL(link.href)
  } catch {
    window.open(src, '_blank', 'noopener,noreferrer')
  }
}

export async function sharePhoto({ src, alt }: ChatPhoto) {
  try {
    if (navigator.share) return await navigator.share({ url: src, title: alt || 'Holvane image' })
    await navigator.clipboard.writeText(src)
    toast.success('Image link copied')
  } catch {
    // The user has closed the share sheet, or denied access to the clipboard.
  }
}
