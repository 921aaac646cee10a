/** Describes the cards that a clause can target. Reports print it as JSON, so the order of fields matters. */
export type ActionFilter = {
  maxCost?: number
  minCost?: number
  maxPower?: number
  minPower?: number
  cardType?: 'character' | 'event' | 'stage'
  subtype?: string
}

export type Side = 'opponent' | 'owner' | 'any'

const CARD_TYPES = ['character', 'event', 'stage'] as const

/** Returns the number in the first of the pattern's groups that matched. */
function findNumber(text: string, pattern: RegExp): number | undefined {
  const digits = pattern.exec(text)?.slice(1).find(Boolean)
  return digits === undefined ? undefined : Number(digits)
}

function parseCostFilter(text: string): ActionFilter {
  const maxCost = findNumber(text, /cost\s+(?:of\s+)?(\d+)\s+or\s+less/i)
  const minCost = findNumber(text, /cost\s+(?:of\s+)?(\d+)\s+or\s+more/i)
  if (maxCost !== undefined || minCost !== undefined) return { maxCost, minCost }
  const exactly = findNumber(text, /cost\s+of\s+exactly\s+(\d+)/i)
  return { maxCost: exactly, minCost: exactly }
}

function parsePowerFilter(text: string): ActionFilter {
  return {
    maxPower: findNumber(text, /power\s+(?:of\s+)?(\d+)\s+or\s+less|with\s+(\d+)\s+power\s+or\s+less/i),
    minPower: findNumber(text, /power\s+(?:of\s+)?(\d+)\s+or\s+more|with\s+(\d+)\s+power\s+or\s+more/i),
  }
}

function parseTypeFilter(text: string): ActionFilter {
  const named = text.toLowerCase().match(/\b(?:character|event|stage)(?=s?\b)/g)
  return { cardType: CARD_TYPES.find((type) => named?.includes(type)) }
}

function parseSubtype(text: string): ActionFilter {
  return { subtype: /\{([^}]+)\}/.exec(text)?.[1]?.trim() }
}

/** Returns a clause's conditions for its targets, or `undefined` if it has none. */
export function buildFilter(text: string): ActionFilter | undefined {
  const stated = [parseCostFilter, parsePowerFilter, parseTypeFilter, parseSubtype]
    .flatMap((parse) => Object.entries(parse(text)))
    .filter(([, value]) => value !== undefined)
  return stated.length > 0 ? Object.fromEntries(stated) : undefined
}

export function inferSide(text: string): Side {
  if (/your\s+opponent/i.test(text)) return 'opponent'
  return /\byour\b/i.test(text) ? 'owner' : 'any'
}
