import type { Backend } from '../backend.ts'
import { storeDemoPicture } from './store-picture.ts'

export interface PicturedItem {
  id: string
  seller_id: string
  game: string
  category: string
}

const WIDTH = 720
const HEIGHT = 960

/** Hues of the pictures, so that the games can be told apart at a glance. */
const HUES = new Map([
  ['pokemon', 46],
  ['one_piece', 4],
  ['gundam', 214],
  ['riftbound', 176],
  ['mtg', 28],
  ['lorcana', 268],
  ['weiss_schwarz', 330],
  ['union_arena', 196],
])

/**
 * Adds a front photo to every listing without photos, and a back photo if it is a card. They are stored like
 * a seller's uploads.
 */
export async function addDemoPhotos(backend: Backend) {
  const items = await backend.database.asOwner(async (query) => {
    const { rows } = await query<PicturedItem>(
      `select id, seller_id, game, category from public.listings l
       where not exists (select 1 from public.listing_images i where i.listing_id = l.id)`,
    )
    return rows
  })
  const photos = await Promise.all(
    items.map(async (item) => {
      const isCard = item.category === 'singles' || item.category === 'slabs'
      const sides = isCard ? (['front', 'back'] as const) : (['front'] as const)
      return Promise.all(
        sides.map(async (role, display_order) => ({
          listing_id: item.id,
          image_url: await storeItemPhoto(item, role, display_order, backend),
          display_order,
          role,
        })),
      )
    }),
  )
  await backend.database.asOwner((query) =>
    query(
      `insert into public.listing_images (listing_id, image_url, display_order, role)
       select listing_id, image_url, display_order, role
       from jsonb_populate_recordset(null::public.listing_images, $1)`,
      [photos.flat()],
    ),
  )
  // Updates the item hashes of the demo's offers. Otherwise, the new photos would count as changes that
  // sellers made after these offers.
  await backend.database.exec(`update public.offers o set item_hash = private.hash_item(l) from public.listings l
    where l.id = o.listing_id`)
}

/** Draws one side of an item, stores it in its owner's folder and returns its URL. */
export function storeItemPhoto(
  item: PicturedItem,
  role: 'front' | 'back',
  display_order: number,
  backend: Backend,
) {
  const name = `${item.seller_id}/${item.id}/0-${display_order}.jpg`
  return storeDemoPicture(backend, { bucket: 'listing-images', name }, draw(item, role))
}

/** Returns an SVG of a card, a slab, a box or a pack of sleeves on a table: plain shapes and no text. */
function draw({ id, game, category }: PicturedItem, role: 'front' | 'back'): string {
  const random = seededRandom(id)
  const hue = (HUES.get(game) ?? 140) + Math.round(random() * 24 - 12)
  const scene = hue + Math.round(random() * 140 - 70)
  const tilt = (random() * 5 - 2.5).toFixed(2)
  const shape =
    category === 'sealed'
      ? drawBox(hue, random)
      : category === 'accessories'
        ? drawSleeves(hue)
        : `${category === 'slabs' ? drawCase(hue) : ''}${drawCard(hue, scene, role, random)}`
  return `<svg xmlns="http://www.w3.org/2000/svg" width="${WIDTH}" height="${HEIGHT}" viewBox="0 0 720 960">
    <defs>
      <radialGradient id="table" cx=".5" cy=".38" r=".8">
        <stop offset="0" stop-color="#3a3f4d"/><stop offset="1" stop-color="#1a1c24"/>
      </radialGradient>
      <linearGradient id="art" x2=".6" y2="1">
        <stop offset="0" stop-color="hsl(${scene},62%,66%)"/><stop offset="1" stop-color="hsl(${scene + 40},48%,26%)"/>
      </linearGradient>
      <linearGradient id="shine" x2="1" y2="1">
        <stop offset=".3" stop-color="#fff" stop-opacity="0"/><stop offset=".5" stop-color="#fff" stop-opacity=".2"/>
        <stop offset=".62" stop-color="#fff" stop-opacity="0"/>
      </linearGradient>
      <clipPath id="window"><rect x="150" y="170" width="420" height="380" rx="10"/></clipPath>
    </defs>
    <rect width="720" height="960" fill="url(#table)"/>
    <g transform="rotate(${tilt} 360 480)">${shape}</g>
  </svg>`
}

function drawCard(hue: number, scene: number, role: 'front' | 'back', random: () => number): string {
  const frame = `${drawShadow('<rect x="112" y="140" width="504" height="704" rx="24"/>')}
    <rect x="106" y="126" width="508" height="708" rx="24" fill="hsl(${hue},30%,${role === 'front' ? 88 : 20}%)"/>`
  if (role === 'back') {
    const rings = [230, 180, 130, 80].map(
      (size, i) =>
        `<rect x="${360 - size / 2}" y="${480 - size / 2}" width="${size}" height="${size}" rx="14" fill="none"
          stroke="hsl(${hue},50%,${40 + i * 10}%)" stroke-width="8" transform="rotate(45 360 480)"/>`,
    )
    return `${frame}<rect x="136" y="156" width="448" height="648" rx="14" fill="hsl(${hue},42%,30%)"/>${rings.join('')}`
  }
  const hills = [0, 1, 2].map((i) => {
    const top = 330 + i * 60 + random() * 40
    return `<path d="M130 ${top} Q${220 + random() * 120} ${top - 130} 380 ${top} T600 ${top - 30} V570 H130Z"
      fill="hsl(${scene + 20 + i * 14},45%,${46 - i * 12}%)" opacity=".85"/>`
  })
  const lines = [600, 634, 668, 702].map(
    (y, i) =>
      `<rect x="150" y="${y}" width="${[400, 420, 360, 250][i]}" height="14" rx="7" fill="hsl(${hue},18%,62%)"/>`,
  )
  return `${frame}
    <g clip-path="url(#window)"><rect x="150" y="170" width="420" height="380" fill="url(#art)"/>
      <circle cx="${230 + random() * 260}" cy="${235 + random() * 60}" r="${34 + random() * 30}" fill="#fff" opacity=".75"/>
      ${hills.join('')}</g>
    ${lines.join('')}<circle cx="546" cy="780" r="16" fill="hsl(${hue},60%,50%)"/>
    <rect x="106" y="126" width="508" height="708" rx="24" fill="url(#shine)"/>`
}

/**
 * Draws the parts of a slab that are visible around its card: the clear edge of the case and the strip for
 * the label.
 */
function drawCase(hue: number): string {
  return `${drawShadow('<rect x="76" y="42" width="576" height="874" rx="28"/>')}
    <rect x="70" y="28" width="580" height="880" rx="28" fill="#dfe4ee" opacity=".32" stroke="#fff" stroke-width="3"/>
    <rect x="106" y="50" width="508" height="62" rx="8" fill="#f4f2ec"/>
    <rect x="124" y="66" width="190" height="11" rx="5" fill="#8b8f9c"/><rect x="124" y="86" width="130" height="11" rx="5" fill="#b4b7c1"/>
    <rect x="540" y="62" width="56" height="38" rx="6" fill="hsl(${hue},55%,42%)"/>`
}

function drawBox(hue: number, random: () => number): string {
  const stripe = 420 + random() * 120
  return `${drawShadow('<path d="M125 740 L470 835 L645 710 L640 500Z"/>')}
    <path d="M110 300 L280 210 L630 280 L460 380Z" fill="hsl(${hue},45%,66%)"/>
    <path d="M460 380 L630 280 V700 L460 820Z" fill="hsl(${hue},46%,28%)"/>
    <path d="M110 300 L460 380 V820 L110 730Z" fill="hsl(${hue},48%,46%)"/>
    <path d="M110 ${stripe} L460 ${stripe + 85} V${stripe + 165} L110 ${stripe + 80}Z" fill="#fff" opacity=".82"/>
    <path d="M460 ${stripe + 85} L630 ${stripe - 22} V${stripe + 54} L460 ${stripe + 165}Z" fill="#fff" opacity=".5"/>
    <path d="M110 300 L460 380 V820 L110 730Z" fill="url(#shine)"/>`
}

function drawSleeves(hue: number): string {
  return [-16, -8, 0, 8, 16]
    .map(
      (angle, i) => `<g transform="rotate(${angle} 360 900)">
        ${drawShadow('<rect x="206" y="226" width="316" height="466" rx="14"/>')}
        <rect x="200" y="214" width="320" height="470" rx="14" fill="hsl(${hue + i * 6},32%,${30 + i * 7}%)"
          stroke="#fff" stroke-opacity=".35" stroke-width="3"/></g>`,
    )
    .join('')
}

/** Draws a soft shadow with a few strokes: a blur takes ten times as long as the whole picture. */
function drawShadow(shape: string): string {
  const layers = [44, 30, 16, 4].map((width) => `<g stroke-width="${width}" opacity=".13">${shape}</g>`)
  return `<g stroke="#000" stroke-linejoin="round">${layers.join('')}</g>`
}

/** Returns a seeded random generator, so that a listing has the same picture on every machine. */
function seededRandom(text: string): () => number {
  let state = [...text].reduce(
    (hash, character) => Math.imul(hash ^ character.charCodeAt(0), 16777619),
    2166136261,
  )
  return () => {
    state = (Math.imul(state, 1664525) + 1013904223) | 0
    return (state >>> 0) / 2 ** 32
  }
}
