/** Returns at most `length` UTF-16 units of the text, without half an emoji at the end. */
export function truncateText(text: string, length: number): string {
  if (text.length <= length) return text
  const next = new Intl.Segmenter().segment(text).containing(length)
  return text.slice(0, next?.index)
}
