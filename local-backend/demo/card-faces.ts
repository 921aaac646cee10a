/*
 * Draws SVG card faces and saves their URLs on the card rows. addCardFaces reads the cards that
 * lack a picture, stores a face for each at the same time, and then writes all URLs back with one
 * update. The drawing and storing go through storeCardFace, which catalogue-pictures.ts also calls
 * with faces built from other tables.
 */
import type { Backend } from '../backend.ts'
import { storeDemoPicture } from './store-picture.ts'

interface Card {
  code: string
  name: string
  type: string | null
  color: string | null
  cost: number | null
}

/**
 * The order matters: catalogue-pictures.ts picks a paint by its position, modulo the number of
 * entries. Adding, removing or moving one recolors cards there.
 */
export const PAINTS = new Map([
  ['Red', '#a8323a'],
  ['Green', '#1f7a55'],
  ['Blue', '#2563a8'],
  ['Purple', '#6f429e'],
  ['Black', '#3b3f4a'],
  ['Yellow', '#9a7a12'],
])
/**
 * Counted after trimming. A single word that is longer still gets a line of its own and isn't cut.
 */
const LETTERS_IN_A_LINE = 14

/**
 * Draws a plain face for each of these cards that has no picture, and saves it as if it were a synced copy.
 */
export async function addCardFaces(codes: string[], backend: Backend) {
  // Codes without a row are skipped, and duplicates do no harm because they only feed the IN list.
  const { rows: cards } = await backend.database.asOwner((query) =>
    query<Card>(
      `select code, name, type, color, cost from public.dozad_cards
       where code in (select jsonb_array_elements_text($1)) and image_url is null and holvane_image_url is null`,
      [codes],
    ),
  )
  // Pairs of code and URL, which become one JSON object for the update below. If one face fails to
  // store, the whole call rejects before any row is updated.
  const faces = await Promise.all(cards.map(async (card) => [card.code, await storeFace(card, backend)]))
  await backend.database.asOwner((query) =>
    query(
      `update public.dozad_cards
       set holvane_image_url = face.value, image_sync_status = 'synced', image_synced_at = now()
       from jsonb_each_text($1) as face where code = face.key`,
      [Object.fromEntries(faces)],
    ),
  )
}

async function storeFace(card: Card, backend: Backend): Promise<string> {
  const { code, name, type, color, cost } = card
  // A leader shows L in place of its cost. A cost of 0 is drawn as 0, while null leaves the circle
  // empty.
  return storeCardFace(code, { name, color, caption: code, mark: type === 'LEADER' ? 'L' : cost }, backend)
}

export interface Face {
  name: string
  caption: string
  /** A key of `PAINTS`, or two joined by a hyphen. */
  color: string | null
  /** Shown in the circle above the name. */
  mark: string | number | null
}

/** Draws and stores a card's face. Returns its URL. */
export function storeCardFace(fileName: string, face: Face, backend: Backend): Promise<string> {
  return storeDemoPicture(backend, { bucket: 'card-images', name: `demo/${fileName}.jpg` }, drawFace(face))
}

/** Returns the face as SVG. Its edges stay empty, because tiles put their own labels over them. */
function drawFace({ name, caption, color, mark }: Face): string {
  // "Red-Blue" blends two paints, and "Red" alone fills both ends of the gradient. A null or
  // unknown first color falls back to grey, and an unknown second one repeats the first.
  const [first = '#4a5060', second = first] = (color ?? '').split('-').map((each) => PAINTS.get(each))
  const lines = breakIntoLines(name)
  // Keeps the title centered around y 212: one line sits at 212, two at 195 and 229. The caption
  // follows below, at 250 or 267.
  const top = 212 - (lines.length - 1) * 17
  const title = lines.map((line, index) => `<text x="150" y="${top + index * 34}">${escapeText(line)}</text>`)
  return `<svg xmlns="http://www.w3.org/2000/svg" width="300" height="420" font-family="sans-serif" text-anchor="middle">
    <linearGradient id="paint" x2="1" y2="1">
      <stop offset=".35" stop-color="${first}"/><stop offset=".65" stop-color="${second}"/>
    </linearGradient>
    <rect width="300" height="420" fill="url(#paint)"/>
    <rect x="10" y="10" width="280" height="400" rx="12" fill="none" stroke="#fff" stroke-opacity=".3" stroke-width="2"/>
    <circle cx="150" cy="112" r="34" fill="#fff" opacity=".9"/>
    <text x="150" y="126" font-size="40" font-weight="bold" fill="#16181f">${mark ?? ''}</text>
    <g font-size="28" font-weight="bold" fill="#fff">${title.join('')}</g>
    <text x="150" y="${top + lines.length * 34 + 4}" font-size="22" fill="#fff" opacity=".85">${escapeText(caption)}</text>
  </svg>`
}

function breakIntoLines(name: string): string[] {
  const lines = ['']
  // The lookbehind keeps each space, dot or hyphen at the end of its piece, so joining the pieces
  // restores the name.
  for (const word of name.split(/(?<=[ .-])/)) {
    // The first check stops a long first word from leaving an empty line above it. "Charlotte
    // Linlin" has 16 characters, so it breaks after the space.
    if (lines.at(-1) && (lines.at(-1) + word).trim().length > LETTERS_IN_A_LINE) lines.push(word)
    else lines[lines.length - 1] += word
  }
  return lines
}

/**
 * The ampersand must be replaced first, or the one in "&lt;" would be escaped again.
 */
const escapeText = (text: string) => text.replaceAll('&', '&amp;').replaceAll('<', '&lt;')
