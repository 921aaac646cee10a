import { useEffect, useState } from 'react'

/** A local address of a picked photo, released when the photo changes or goes. */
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
