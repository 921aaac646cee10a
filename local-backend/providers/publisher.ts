/*
 * Serves HTML card lists of starter decks, chosen by the `series` parameter. One deck is made up
 * here; the cards of others come from the demo's printed cards. `drawCard` turns each card into a
 * block whose picture path leads back to this mock.
 */
import { type PrintedCard, readPrintedCards } from '../demo/printed-cards.ts'
import { answerWithPicture } from './made-up-picture.ts'
import type { MockProvider } from './mock-provider.ts'

/** A deck that was never printed, so that importing it changes no card of the demo. */
const MADE_UP_DECK = 'ST90'

/** Mocks the One Piece publisher's card lists of starter decks. */
export const publisherMock: MockProvider = {
  settings: (url) => ({ BANDAI_BASE: url }),

  answer(request) {
    const { pathname, searchParams } = new URL(request.url)
    if (pathname.startsWith('/images/cardlist/card/')) return answerWithPicture(pathname)
    // The last two digits are the deck's number: `569090` asks for `ST90`.
    const number = /^5690(\d\d)$/.exec(searchParams.get('series') ?? '')?.[1]
    if (pathname !== '/cardlist/' || !number) return new Response('Not found', { status: 404 })
    const deck = `ST${number}`
    const cards = deck === MADE_UP_DECK ? makeUpDeck() : readPrintedCards()
    // The hyphen ends the deck's code, so only cards of exactly this deck match. A deck without
    // cards gives an empty page, not a 404.
    const blocks = cards.filter((card) => card.card_number.startsWith(`${deck}-`)).map(drawCard)
    return new Response(`<!doctype html><main>${blocks.join('\n')}</main>`, {
      headers: { 'content-type': 'text/html; charset=utf-8' },
    })
  },
}

/**
 * Makes one leader, `ST90-001`, and two characters. All have both life and cost, of which
 * `drawCard` shows the one that suits the type.
 */
function makeUpDeck(): PrintedCard[] {
  return ['Harbour Captain', 'Deckhand', 'Lookout'].map((name, place) => ({
    card_number: `${MADE_UP_DECK}-00${place + 1}`,
    image_name: `${MADE_UP_DECK}-00${place + 1}`,
    card_name: name,
    card_type: place === 0 ? 'LEADER' : 'CHARACTER',
    rarity: place === 0 ? 'L' : 'C',
    life: '5',
    cost: '2',
    power: '5000',
    counter: place === 0 ? '-' : '1000',
    colors: ['Blue'],
    types: ['Mock Crew', 'East Blue'],
    effects: place === 2 ? '[Blocker]<br>[On Play] Draw 1 card.' : '-',
  }))
}

function drawCard(card: PrintedCard) {
  const field = (name: string, heading: string, value: string) =>
    `<div class="${name}"><h3>${heading}</h3>${value}</div>`
  // The id is the picture's name, which keeps printings with the same card number apart. Seen from
  // `/cardlist/`, the relative picture address resolves to `/images/cardlist/card/`, which
  // `answer` handles.
  return `<dl class="modalCol" id="${card.image_name}">
    <dt>
      <div class="infoCol">
        <span>${card.card_number}</span> | <span>${card.rarity}</span> | <span>${card.card_type}</span>
      </div>
      <div class="cardName">${card.card_name}</div>
    </dt>
    <dd>
      <img class="lazy" data-src="../images/cardlist/card/${card.image_name}.png?250101" alt="">
      ${card.card_type === 'LEADER' ? field('cost', 'Life', card.life) : field('cost', 'Cost', card.cost)}
      ${field('power', 'Power', card.power)}
      ${field('counter', 'Counter', card.counter)}
      ${field('color', 'Color', card.colors.join('/'))}
      ${field('feature', 'Type', card.types.join('/'))}
      ${field('text', 'Effect', card.effects)}
    </dd>
  </dl>`
}
