import { useState } from 'react'

/**
 * Returns the props of an `img` that shows the resized copy of a picture, since another member's original
 * could hang the browser. A copy of an animation doesn't move, so the original replaces it after the copy has
 * loaded.
 */
export function usePictureCopy(original: string, copy: string | null) {
  const [copied, setCopied] = useState<string>()
  const isAnimation = /\.gif(\?|$)/.test(original)
  return {
    src: isAnimation && copied === original ? original : (copy ?? original),
    onLoad: () => setCopied(original),
  }
}
