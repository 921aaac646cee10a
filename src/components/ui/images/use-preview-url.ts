import { useEffect, useState } from 'react'

/**
 * Returns an object URL for a picked photo, and revokes it when the photo changes or the component unmounts.
 */
export function usePreviewUrl(file: File | null): string | null {
  const [url, setUrl] = useState<string | null>(null)
  useEffect(() => {
    const preview = file && URL.createObjectURL(file)
    setUrl(preview)
    return () => {
      if (preview) URL.revokeObjectURL(preview)
    }
  }, [file])
  return file && url
}
