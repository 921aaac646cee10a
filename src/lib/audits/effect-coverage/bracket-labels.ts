/** Returns a text's labels with their brackets. A "[" inside a label is an ordinary character. */
export const bracketLabelsOf = (effect: string): string[] => effect.match(/\[[^\]]+\]/g) ?? []

export const innerTextOf = (label: string) => label.replace(/^\[|\]$/g, '')
