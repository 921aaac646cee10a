import { expect, test } from 'vitest'
import { type PrintedCard, toCatalogueRow } from './printed-cards.ts'

const MADE_UP: PrintedCard = {
  card_number: 'OP99-001',
  image_name: 'OP99-001',
  card_name: 'Deckhand',
  card_type: 'CHARACTER',
  rarity: 'C',
  life: '-',
  cost: '-',
  power: '-',
  counter: '-',
  colors: ['Red', 'Green'],
  types: ['Crew'],
  effects: '-',
}

test.each<[Partial<PrintedCard>, object]>([
  [{}, { set_code: 'OP-99', color: 'Red-Green', cost: null, power: 0, counter: null, effect: null }],
  [{ card_type: 'EVENT' }, { cost: 0, power: null }],
  [
    { card_type: 'LEADER', life: '4', power: '5000' },
    { cost: 4, power: 5000 },
  ],
  [{ effects: '- [Trigger] Wave.' }, { effect: '[Trigger] Wave.', trigger_text: '[Trigger] Wave.' }],
  [
    { effects: 'Show a [Trigger] card.<br>Gain &lt;Wit&gt;. [Trigger] Wave.' },
    { effect: 'Show a [Trigger] card.\nGain <Wit>. [Trigger] Wave.', trigger_text: '[Trigger] Wave.' },
  ],
  [{ effects: '[Rush] (At once.) [Trigger] Wave.' }, { effect: '[Rush] (At once.)\n[Trigger] Wave.' }],
])('a card printed with %j is stored with %j', (printed, row) => {
  expect(toCatalogueRow({ ...MADE_UP, ...printed })).toMatchObject(row)
})
