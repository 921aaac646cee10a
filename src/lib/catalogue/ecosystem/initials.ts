/** Stands in for a picture: "Monkey.D.Luffy" is MD. */
export function initials(name: string | null | undefined): string {
  const words = (name || '?').split(/[\s.]+/).filter(Boolean)
  return words
    .slice(0, 2)
    .map(([first]) => first)
    .join('')
    .toUpperCase()
}
