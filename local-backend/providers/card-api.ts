import { type PrintedCard, readPrintedCards, toCatalogueRow } from '../demo/printed-cards.ts'
import type { MockProvider } from './mock-provider.ts'

/** Two cards of the app's starter decks that differ from our catalogue here, so that the audits find them. */
const ALTERNATE_ART_FIRST = 'OP09-119'
const RENAMED: Record<string, string> = { 'OP15-035': 'Laboon the Whale' }

/** Browsers call this API, too. */
const headers = { 'access-control-allow-origin': '*' }

type Printing = ReturnType<typeof toPrinting>

let printings: Printing[] | undefined

/**
 * Mocks the public One Piece card API. As in the real API, starter decks and promos are only in separate lists.
 */
export const cardApiMock: MockProvider = {
  settings: (url) => ({ DOZAD_BASE: url }),

  answer(request) {
    printings ??= readPrintedCards().sort(byCodeAndPrint).map(toPrinting)
    const path = new URL(request.url).pathname
    if (path === '/api/allSTCards/') return Response.json(printings.filter(isStarter), { headers })
    const ofSets = printings.filter((printing) => !isStarter(printing) && !isPromo(printing))
    if (path === '/api/allSetCards/') return Response.json(ofSets, { headers })

    const [, list, code] = /^\/api\/(sets|promos)\/card\/([^/]+)\/$/.exec(path) ?? []
    const listed = list === 'promos' ? printings.filter(isPromo) : ofSets
    const found = listed.filter((printing) => printing.card_set_id === code)
    if (found.length === 0) return Response.json({ error: 'Not found' }, { status: 404, headers })
    return Response.json(code === ALTERNATE_ART_FIRST ? found.reverse() : found, { headers })
  },
}

const isStarter = (printing: Printing) => /^ST\d/.test(printing.card_set_id)
const isPromo = (printing: Printing) => printing.card_set_id.startsWith('P-')

const byCodeAndPrint = (a: PrintedCard, b: PrintedCard) => (a.image_name < b.image_name ? -1 : 1)

function toPrinting(card: PrintedCard) {
  const row = toCatalogueRow(card)
  const name = RENAMED[row.code] ?? row.name
  return {
    card_set_id: row.code,
    card_image_id: card.image_name,
    card_name: card.image_name === row.code ? name : `${name} (Alternate Art)`,
    set_id: row.set_code,
    card_color: row.color,
    card_type: row.type.charAt(0) + row.type.slice(1).toLowerCase(),
    card_cost: row.type === 'LEADER' ? null : String(row.cost ?? 'NULL'),
    life: row.type === 'LEADER' ? String(row.cost) : null,
    card_power: String(row.power ?? 'NULL'),
    counter_amount: row.counter,
    rarity: row.rarity === 'P' ? 'PR' : row.rarity,
    // As in the real API, nothing shows where one trait ends and the next begins.
    sub_types: row.traits.join(' '),
    card_text: row.effect,
  }
}
