const IMAGE = 0x2c
const EXTENSION = 0x21
const GRAPHIC_CONTROL = 0xf9
const APPLICATION = 0xff
const TRAILER = 0x3b
const LOOPS = ['NETSCAPE2.0', 'ANIMEXTS1.0']

/**
 * Returns the GIF with only its frames, timing and looping, without the comments and metadata that programs
 * add. Returns `null` if the file isn't a GIF, whatever its name says. Of a damaged file, it keeps what
 * browsers can show.
 */
export function stripGif(file: ArrayBuffer): Blob | null {
  const bytes = new Uint8Array(file)
  const byteAt = (place: number) => bytes[place] ?? 0
  const textAt = (place: number, length: number) =>
    String.fromCharCode(...bytes.subarray(place, place + length))
  const colourTableSize = (flags: number) => (flags & 0x80 ? 3 * 2 ** ((flags & 7) + 1) : 0)
  if (textAt(0, 4) !== 'GIF8') return null

  let at = 13 + colourTableSize(byteAt(10))
  const kept = [bytes.subarray(0, at)]
  while (byteAt(at) === IMAGE || byteAt(at) === EXTENSION) {
    const start = at
    const isImage = byteAt(at) === IMAGE
    const label = byteAt(at + 1)
    at += isImage ? 11 + colourTableSize(byteAt(at + 9)) : 2
    // The data comes in blocks, each preceded by its length, and ends with an empty one.
    while (byteAt(at) > 0) at += byteAt(at) + 1
    at++
    const isLoop = label === APPLICATION && LOOPS.includes(textAt(start + 3, 11))
    if (isImage || label === GRAPHIC_CONTROL || isLoop) kept.push(bytes.subarray(start, at))
  }
  return new Blob([...kept, Uint8Array.of(TRAILER)], { type: 'image/gif' })
}
