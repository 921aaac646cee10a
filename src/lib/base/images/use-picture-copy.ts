import { useState } from 'react'

/**
 * The props of an `img` that shows the resized copy of a picture: what another member has stored could hang the browser.
 * An animation only moves in the original, which follows once there was a copy of it.
 */
export function usePictureCopy(original: string, copy: string | null) {
  const [copied, setCopied] = useState<string>()
  const isAnimation = /\.gif(\?|$)/.test(original)
  return {
    src: isAnimation && copied === original ? original : (copy ?? original),
    onLoad: () => setCopied(original),
  }
}
