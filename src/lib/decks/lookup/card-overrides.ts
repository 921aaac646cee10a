/*
 * Keeps cards entered by hand in a browser-stored map, keyed by normalized code. Reads, saves and
 * deletions normalize the code first, so different spellings reach the same entry. A change reads
 * the map, alters it and writes it back whole. Saving also clears the card's missing-card entries,
 * and a conversion gives a correction the shape of a catalogue card.
 */
import { browserMap } from '@/lib/base/browser-store'
import type { NormalizedCard } from '@/lib/dozad-cards'
import { normalizeCode } from './card-code-key'
import { removeMissingCard } from './missing-cards'

type CorrectedField =
  'set' | 'type' | 'cost' | 'color' | 'counter' | 'power' | 'rarity' | 'effect' | 'imageUrl'

export type CardOverrideInput = { code: string; name: string } & Partial<Pick<NormalizedCard, CorrectedField>>

/** A card entered by hand. In this browser, it takes precedence over the catalogue and the card API. */
export type CardOverride = CardOverrideInput & { createdAt: number; updatedAt: number }

const store = browserMap<CardOverride>('holvaneCardOverrides')

/** Saves a correction. Throws if the browser can't save it. */
export function saveCardOverride(input: CardOverrideInput): CardOverride {
  // "op01 016" becomes OP01-016. An empty or blank code becomes null and is refused below.
  const code = normalizeCode(input.code)
  if (!code) throw new Error('Card code required')
  const overrides = store.read()
  const now = Date.now()
  // The new input replaces the old entry entirely, so a field left out this time is lost. Only
  // `createdAt` carries over. `code` comes after the spread so that the normalized form wins over
  // the typed one.
  const override = { ...input, code, createdAt: overrides.get(code)?.createdAt ?? now, updatedAt: now }
  store.write(overrides.set(code, override))
  // Comes after the write: if that throws, the card stays in the missing-card report.
  removeMissingCard(code)
  return override
}

export function getCardOverride(code: string | null | undefined): CardOverride | null {
  const key = normalizeCode(code)
  return (key && store.read().get(key)) || null
}

/** Returns the corrections, the most recently changed first. */
export function getCardOverrides(): CardOverride[] {
  return [...store.read().values()].sort((a, b) => b.updatedAt - a.updatedAt)
}

export function deleteCardOverride(code: string): void {
  const key = normalizeCode(code)
  const overrides = store.read()
  // `delete` returns false for an unknown code, which saves a needless write.
  if (key && overrides.delete(key)) store.write(overrides)
}

/**
 * Optional fields that weren't entered become null. `family` can't be entered, so it's always
 * null, and the one picture URL fills both image fields.
 */
export function overrideToNormalizedCard(override: CardOverrideInput): NormalizedCard {
  return {
    name: override.name,
    cardCode: override.code,
    set: override.set ?? null,
    type: override.type ?? null,
    cost: override.cost ?? null,
    color: override.color ?? null,
    counter: override.counter ?? null,
    power: override.power ?? null,
    rarity: override.rarity ?? null,
    family: null,
    effect: override.effect ?? null,
    image: override.imageUrl ?? null,
    imageUrl: override.imageUrl ?? null,
    source: 'optcgapi',
  }
}
