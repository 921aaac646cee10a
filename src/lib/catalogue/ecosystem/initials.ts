/** Returns the initials shown in place of a picture: "MD" for "Monkey.D.Luffy". */
export function initials(name: string | null | undefined): string {
  const words = (name || '?').split(/[\s.]+/).filter(Boolean)
  return words
    .slice(0, 2)
    .map(([first]) => first)
    .join('')
    .toUpperCase()
}
