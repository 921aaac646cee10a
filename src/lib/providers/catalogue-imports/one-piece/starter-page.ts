import { type ImportedCard, splitTraits } from './imported-card'

const CARD_START = /<dl class="modalCol" id="([^"]+)">/g
const INFO_LINE =
  /<div class="infoCol">\s*<span>[^<]+<\/span>\s*\|\s*<span>(.*?)<\/span>\s*\|\s*<span>(.*?)<\/span>/is
const ENTITIES = { '&nbsp;': ' ', '&amp;': '&', '&lt;': '<', '&gt;': '>', '&quot;': '"', '&#39;': "'" }

/** Parses one deck's printings on the publisher's card-list page, which also lists reprints of other sets. */
export function parseStarterPage(page: string, deckCode: string, origin: string): ImportedCard[] {
  const cards: ImportedCard[] = []
  let end = 0
  for (const { 0: tag, 1: id, index } of page.matchAll(CARD_START)) {
    if (index < end) continue
    end = page.indexOf('</dl>', index)
    if (end < 0) break
    const code = id!.toUpperCase()
    if (code.split('-')[0] !== deckCode) continue
    const card = parseBandaiCard(page.slice(index + tag.length, end), code, origin)
    if (card) cards.push(card)
  }
  return cards
}

function parseBandaiCard(block: string, code: string, origin: string): ImportedCard | null {
  const name = stripTags(/<div class="cardName">(.*?)<\/div>/is.exec(block)?.[1])
  if (!name) return null
  const [, rarity, type] = INFO_LINE.exec(block) ?? []
  const image = /data-src="\.\.\/images\/cardlist\/card\/([^"?]+)/i.exec(block)?.[1]
  return {
    code,
    name,
    set_code: code.split('-')[0]!,
    type: stripTags(type) || null,
    color: pickBandaiText(block, 'color'),
    cost: pickBandaiNumber(block, 'cost'),
    power: pickBandaiNumber(block, 'power'),
    counter: pickBandaiNumber(block, 'counter'),
    rarity: stripTags(rarity) || null,
    effect: pickBandaiText(block, 'text'),
    trigger_text: pickBandaiText(block, 'trigger'),
    traits: splitTraits(pickBandaiText(block, 'feature')),
    image_url: image ? `${origin}/images/cardlist/card/${image}` : null,
    source: 'bandai_starter',
  }
}

/** Returns the HTML that follows the heading in a field's box. */
function readField(block: string, className: string, value: string) {
  return new RegExp(`<div class="${className}">.*?</h3>(${value})</div>`, 'is').exec(block)?.[1] ?? ''
}

function pickBandaiNumber(block: string, className: string) {
  const number = Number.parseInt(readField(block, className, '[^<]*').replace(/[^\d-]/g, ''), 10)
  return Number.isNaN(number) ? null : number
}

function pickBandaiText(block: string, className: string) {
  const text = stripTags(readField(block, className, '.*?'))
  return text === '' || text === '-' ? null : text
}

function stripTags(html = '') {
  const text = html.replace(/<br\s*\/?\s*>/gi, ' ').replace(/<[^<>]*>/g, '')
  return Object.entries(ENTITIES)
    .reduce((decoded, [entity, character]) => decoded.replaceAll(entity, character), text)
    .replace(/\s+/g, ' ')
    .trim()
}
