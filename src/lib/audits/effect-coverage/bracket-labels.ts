/** With their brackets, left to right. A "[" inside a label is an ordinary character. */
export const bracketLabelsOf = (effect: string): string[] => effect.match(/\[[^\]]+\]/g) ?? []

export const innerTextOf = (label: string) => label.replace(/^\[|\]$/g, '')
