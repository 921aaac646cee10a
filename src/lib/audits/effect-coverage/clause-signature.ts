import { Tally } from '@/lib/audits/frame/tally'
import type { AuditedCard } from './audited-cards'

/** Returns a clause's shape: its wording with placeholders for numbers and traits. */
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

/** Returns a clause's signature: the start of its shape, which may be empty. */
export const normalizeUnsupClause = (clause: string) => normalizeKoClause(clause).slice(0, 140)

export type SignatureCount = { signature: string; count: number; sample: string }

/** Counts clauses by signature. The first clause with a signature provides its sample and group. */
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

/** Counts cards by cause, and keeps each cause's first eight cards and the signatures of its clauses. */
export class CauseTally<Cause> {
  readonly #causes = new Tally<Cause, { signatures: SignatureTally }>(8)
  /** The signatures of all causes together. */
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
