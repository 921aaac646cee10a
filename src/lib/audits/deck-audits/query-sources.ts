import { countWhere } from '@/lib/base/count-where'
import { pluralize } from '@/lib/base/pluralize'
import { type CardSource, probeExternalRaw, probeSource } from '@/lib/decks/lookup/probe-source'
import { getCardApiBase } from '@/lib/one-piece-cards.functions'

export type SourceTag = CardSource | 'none'

export type NameAndType = { name: string | null; type: string | null }

/** `failed` means that the source returned an error or did not respond, which says nothing about the card. */
export type SourceViews = Record<CardSource, NameAndType & { failed: boolean }>

/** All card sources, in the order in which the resolver tries them. */
export const SOURCES = ['override', 'backend', 'external'] as const

const nameAndType = (card: Partial<NameAndType> | null): NameAndType => ({
  name: card?.name ?? null,
  type: card?.type ?? null,
})

async function askOne<Source extends CardSource>(source: Source, code: string) {
  const { outcome, card, raw } = await probeSource(source, code)
  return { ...nameAndType(card), raw, failed: outcome === 'failed' }
}

/** Looks up a code in all three sources. Our server queries the public API. */
export async function querySources(code: string): Promise<SourceViews> {
  return {
    override: await askOne('override', code),
    backend: await askOne('backend', code),
    external: await askOne('external', code),
  }
}

export type RawResponses = Awaited<ReturnType<typeof querySourcesRaw>>

/** Looks up a code's raw records in all three sources. The browser queries the public API itself. */
export async function querySourcesRaw(code: string) {
  const [override, backend] = [await askOne('override', code), await askOne('backend', code)]
  const external = await probeExternalRaw(code)
  return {
    override,
    backend,
    external: { ...external, failed: /^(http_|fetch_error)/.test(external.status) },
  }
}

export const failedSources = (views: SourceViews) => SOURCES.filter((source) => views[source].failed)

/**
 * Describes which sources failed to respond, if any. `silent` lists a source once per code that it failed on.
 */
export function describeFailedSources(silent: readonly CardSource[], codes: number): string | null {
  const parts = SOURCES.filter((source) => silent.includes(source)).map(
    (source) =>
      `${source} (${countWhere(silent, (other) => other === source)} of ${pluralize(codes, 'code')})`,
  )
  return parts.length > 0 ? `No answer from ${parts.join(' and ')}.` : null
}

export const NO_VERDICT = 'No verdict: not every source answered. Run the audit again.'

export const withFailedSources = (summary: string, silence: string | null) =>
  silence ? `${summary} ${silence}` : summary

/** Queries the sources one by one until one has the card. */
async function askUntilFound<Source extends CardSource>(sources: readonly Source[], code: string) {
  const silent: Source[] = []
  for (const source of sources) {
    const { outcome, card } = await probeSource(source, code)
    if (card) return { source, card, silent }
    if (outcome === 'failed') silent.push(source)
  }
  return { source: 'none' as const, card: null, silent }
}

export const probeCardSource = async (code: string): Promise<SourceTag> =>
  (await askUntilFound(SOURCES, code)).source

export type AuthoritativeCardInfo = NameAndType & {
  color: string | null
  source: Exclude<SourceTag, 'override'>
  /** The sources that failed to respond before one had the card. */
  silent: CardSource[]
}

/** Looks up a card as everybody sees it, without this browser's overrides. */
export async function lookupCardAuthoritative(code: string): Promise<AuthoritativeCardInfo> {
  const { source, card, silent } = await askUntilFound(['backend', 'external'], code)
  return { ...nameAndType(card), color: card?.color ?? null, source, silent }
}

/** Picks the first source that has a name for the card. */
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
  const count = (wanted: SourceTag) => countWhere(tags, (tag) => tag === wanted)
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

/** Never rejects: reports only mention the URL, and must not fail without it. */
export const readCardApiBase = (): Promise<string> => getCardApiBase().catch(() => '(unknown)')
