import { countOf } from '@/lib/base/count-of'
import { type CardSource, probeExternalRaw, probeSource } from '@/lib/decks/lookup/probe-source'
import { getCardApiBase } from '@/lib/one-piece-cards.functions'

export type SourceTag = CardSource | 'none'

export type NameAndType = { name: string | null; type: string | null }

export type SourceViews = Record<CardSource, NameAndType>

/** In the resolver's order. */
export const SOURCES = ['override', 'backend', 'external'] as const

const nameAndType = (card: Partial<NameAndType> | null): NameAndType => ({
  name: card?.name ?? null,
  type: card?.type ?? null,
})

async function askOne<Source extends CardSource>(source: Source, code: string) {
  const { card, raw } = await probeSource(source, code)
  return { ...nameAndType(card), raw }
}

/** All three sources, the public API through our search function. One that fails counts as a miss. */
export async function askSources(code: string): Promise<SourceViews> {
  return {
    override: await askOne('override', code),
    backend: await askOne('backend', code),
    external: await askOne('external', code),
  }
}

export type RawAnswers = Awaited<ReturnType<typeof askSourcesRaw>>

/** All three with their records, the public API straight from this browser. */
export async function askSourcesRaw(code: string) {
  return {
    override: await askOne('override', code),
    backend: await askOne('backend', code),
    external: await probeExternalRaw(code),
  }
}

/** Asks no further than the first source that has a record. */
async function askUntilFound<Source extends CardSource>(sources: readonly Source[], code: string) {
  for (const source of sources) {
    const { card } = await probeSource(source, code)
    if (card) return { source, card }
  }
  return { source: 'none' as const, card: null }
}

export const probeCardSource = async (code: string): Promise<SourceTag> =>
  (await askUntilFound(SOURCES, code)).source

export type AuthoritativeCardInfo = NameAndType & {
  color: string | null
  source: Exclude<SourceTag, 'override'>
}

/** What the card is for everybody: this browser's overrides do not count. */
export async function lookupCardAuthoritative(code: string): Promise<AuthoritativeCardInfo> {
  const { source, card } = await askUntilFound(['backend', 'external'], code)
  return { ...nameAndType(card), color: card?.color ?? null, source }
}

/** The first source with a name. */
export function pickByName(views: SourceViews) {
  const source = SOURCES.find((candidate) => views[candidate].name !== null)
  const { name, type } = nameAndType(source ? views[source] : null)
  return { resolverSource: (source ?? 'none') as SourceTag, resolverName: name, resolverType: type }
}

export const flattenViews = ({ override, backend, external }: SourceViews) => ({
  overrideName: override.name,
  overrideType: override.type,
  backendName: backend.name,
  backendType: backend.type,
  externalName: external.name,
  externalType: external.type,
})

export function countSources(tags: SourceTag[]): Record<SourceTag, number> {
  const count = (wanted: SourceTag) => countOf(tags, (tag) => tag === wanted)
  return {
    override: count('override'),
    backend: count('backend'),
    external: count('external'),
    none: count('none'),
  }
}

const PRIORITY_LABELS: Record<SourceTag, string> = {
  override: 'override > backend > external',
  backend: 'backend selected because no override exists',
  external: 'external selected because override+backend missed',
  none: 'no source resolved this code',
}

export const sourcePriorityLabel = (source: SourceTag) => PRIORITY_LABELS[source]

/** The address is only quoted, so a report does not fail for the lack of it. */
export const readCardApiBase = (): Promise<string> => getCardApiBase().catch(() => '(unknown)')
