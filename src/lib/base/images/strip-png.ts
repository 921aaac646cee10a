/** Types of the chunks that are needed to show a picture. Text, dates and camera data are in others. */
const DRAWN = /^(?:[A-Z].{3}|tRNS|gAMA|cHRM|sRGB|iCCP|sBIT|bKGD|pHYs|acTL|fcTL|fdAT)$/
const SIGNATURE_SIZE = 8
/** Bytes of a chunk's length, type and checksum. */
const FRAME_SIZE = 12

/**
 * Returns the PNG without anything that tells where and when it was made; `null` if it is cut off or isn't a
 * PNG.
 */
export function stripPng(buffer: ArrayBuffer): Blob | null {
  const view = new DataView(buffer)
  const kept = [buffer.slice(0, SIGNATURE_SIZE)]
  for (let start = SIGNATURE_SIZE; start + FRAME_SIZE <= buffer.byteLength; ) {
    const end = start + FRAME_SIZE + view.getUint32(start)
    const type = String.fromCharCode(...new Uint8Array(buffer, start + 4, 4))
    if (end > buffer.byteLength) return null
    if (DRAWN.test(type)) kept.push(buffer.slice(start, end))
    if (type === 'IEND') return new Blob(kept, { type: 'image/png' })
    start = end
  }
  return null
}
