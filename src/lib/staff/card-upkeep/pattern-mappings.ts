import { browserMap } from '@/lib/base/browser-store'

type Clause = { cardCode: string; timing: string }

/** A note for developers who extend the parser. It doesn't affect parsing. */
export type PatternMapping = Clause & { status: 'mapped' | 'manual_only'; pattern?: string; savedAt: number }

const store = browserMap<PatternMapping>('holvane.unknownPatternMappings.v1')

export const patternMappingKey = ({ cardCode, timing }: Clause) => `${cardCode}::${timing}`

export const getPatternMappings = store.read

/** Saves a note, replacing the clause's earlier one. Throws if the browser can't save it. */
export function savePatternMapping(mapping: Omit<PatternMapping, 'savedAt'>): PatternMapping {
  const saved = { ...mapping, savedAt: Date.now() }
  store.write(store.read().set(patternMappingKey(mapping), saved))
  return saved
}

export function deletePatternMapping(clause: Clause): void {
  const mappings = store.read()
  if (mappings.delete(patternMappingKey(clause))) store.tryWrite(mappings)
}
