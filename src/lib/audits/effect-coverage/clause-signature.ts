import { Tally } from '@/lib/audits/frame/tally'
import type { AuditedCard } from './audited-cards'

/** A clause's shape: its wording without its numbers and traits. */
export function normalizeKoClause(clause: string): string {
  return clause
    .toLowerCase()
    .replace(/\{[^}]+\}/g, '{trait}')
    .replace(/\bk\.?\s*o\.?\b/g, 'ko')
    .replace(/\d{3,5}\s*power/g, 'Npower')
    .replace(/\b\d+\b/g, 'N')
    .replace(/[.,;:!?]+$/, '')
    .replace(/\s+/g, ' ')
    .trim()
}

/** Returns a clause's signature; empty if it has none. */
export const normalizeUnsupClause = (clause: string) => normalizeKoClause(clause).slice(0, 140)

export type SignatureCount = { signature: string; count: number; sample: string }

/** Counts clauses by their signatures. The first clause of each gives its sample and its group. */
export class SignatureTally<Group = undefined> {
  readonly #tally = new Tally<string, { sample: string; group: Group }>(5)

  add(clause: string, card: AuditedCard, group: Group) {
    const signature = normalizeUnsupClause(clause)
    if (signature) this.#tally.add(signature, card.label, () => ({ sample: clause.slice(0, 200), group }))
  }

  get size() {
    return this.#tally.size
  }

  top(limit: number) {
    return this.#tally
      .ranked()
      .slice(0, limit)
      .map(({ key, ...entry }) => ({ signature: key, ...entry }))
  }
}

/** Groups cards by a cause, each group with its first eight cards and the signatures of their clauses. */
export class CauseTally<Cause> {
  readonly #causes = new Tally<Cause, { signatures: SignatureTally }>(8)
  /** The signatures over all causes. */
  readonly signatures = new SignatureTally<Cause>()

  add(cause: Cause, card: AuditedCard, clauses: string[]) {
    const { signatures } = this.#causes.add(cause, card.label, () => ({ signatures: new SignatureTally() }))
    for (const clause of clauses) {
      signatures.add(clause, card, undefined)
      this.signatures.add(clause, card, cause)
    }
  }

  ranked(order?: readonly Cause[]) {
    return this.#causes.ranked(order).map(({ key, count, examples, signatures }) => ({
      cause: key,
      count,
      examples,
      topSignatures: signatures
        .top(5)
        .map(({ signature, count, sample }): SignatureCount => ({ signature, count, sample })),
    }))
  }
}
