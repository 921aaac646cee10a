import { useState } from 'react'

/**
 * The props of an `img` for a picture that another member has stored. It shows the resized copy, for the original could
 * hang the browser. An animation only moves in the original, which follows once there was a copy of it.
 */
export function useSoundPicture(original: string, copy: string | null) {
  const [copied, setCopied] = useState<string>()
  const isAnimation = /\.gif(\?|$)/.test(original)
  return {
    src: isAnimation && copied === original ? original : (copy ?? original),
    onLoad: () => setCopied(original),
  }
}
