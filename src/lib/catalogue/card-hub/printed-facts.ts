import type { Json } from '@/lib/backend/database-types'
import { asRecords } from '@/lib/providers/lenient-readers'
import type { HubPokemon } from './pokemon-hub-queries'

// These columns contain the providers' data unchanged, and its format differs: an attack's damage may be
// "30+" or 30.

const textOf = (value: Json | undefined) =>
  typeof value === 'string' || typeof value === 'number' ? String(value) : ''

export const textsOf = (list: Json | undefined) =>
  Array.isArray(list) ? list.map(textOf).filter(Boolean) : []

const describeModifiers = (list: Json) =>
  asRecords(list)
    .map(({ type, value }) => `${textOf(type)} ${textOf(value)}`.trim())
    .join(', ')

/** Returns the game text of a Pokémon card, such as its attacks; `null` if the catalogue has none of it. */
export function readPrintedFacts(card: HubPokemon) {
  const facts = {
    evolvesFrom: card.evolves_from ?? '',
    evolvesTo: textsOf(card.evolves_to).join(', '),
    abilities: asRecords(card.abilities).map(({ type, name, text }) => ({
      type: textOf(type),
      name: textOf(name),
      text: textOf(text),
    })),
    attacks: asRecords(card.attacks).map(({ name, cost, damage, text }) => ({
      name: textOf(name),
      cost: textsOf(cost).join(', '),
      damage: textOf(damage),
      text: textOf(text),
    })),
    weakness: describeModifiers(card.weaknesses),
    resistance: describeModifiers(card.resistances),
    retreat: textsOf(card.retreat_cost).join(', '),
    rules: textsOf(card.rules),
  }
  return Object.values(facts).some((fact) => fact.length > 0) ? facts : null
}
