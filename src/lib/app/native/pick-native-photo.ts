import { isNativePlatform, nativePlugin, pageBridge, safeNativeCall } from './bridge'

export type PhotoSource = 'camera' | 'gallery'

export type NativePick =
  | { result: 'picked'; file: File }
  | { result: 'cancelled' }
  /** Use the browser's own file picker instead. */
  | { result: 'fallback' }

export function isNativeCameraAvailable(): boolean {
  return isNativePlatform() && (safeNativeCall(() => pageBridge.isPluginAvailable('Camera')) ?? false)
}

/** Takes or picks one photo through the phone shell. */
export async function pickNativePhoto(source: PhotoSource): Promise<NativePick> {
  if (!isNativeCameraAvailable()) return { result: 'fallback' }
  try {
    const { dataUrl, format } = await nativePlugin('Camera').getPhoto({
      source,
      // A higher quality makes weak phones run out of memory.
      quality: 72,
      allowEditing: false,
      saveToGallery: false,
      correctOrientation: true,
    })
    if (!dataUrl) return { result: 'cancelled' }
    return { result: 'picked', file: dataUrlToFile(dataUrl, `holvane-${Date.now()}.${format || 'jpg'}`) }
  } catch (error) {
    if (isCancelError(error)) return { result: 'cancelled' }
    console.warn('[Holvane][camera] native getPhoto failed; falling back to web picker', source, error)
    return { result: 'fallback' }
  }
}

function isCancelError(error: unknown): boolean {
  return /cancel/i.test(String((error as Error | null)?.message ?? error))
}

function dataUrlToFile(dataUrl: string, name: string): File {
  const comma = dataUrl.indexOf(',')
  const type = /^data:([^;,]+)/.exec(dataUrl)?.[1] ?? 'image/jpeg'
  const bytes = Uint8Array.from(atob(dataUrl.slice(comma + 1)), (character) => character.charCodeAt(0))
  return new File([bytes], name, { type })
}
