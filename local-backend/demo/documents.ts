/*
 * Draws SVG pictures for the seller verifications that are already in the database. Each
 * application yields an ID card, a selfie holding that card and a payment code, and each drawing
 * is wrapped in the same background and banner before it is stored.
 */
import type { Backend } from '../backend.ts'
import { storeDemoPicture } from './store-picture.ts'

/**
 * The query returns more columns than these. The three URL fields serve as file names in the
 * bucket.
 */
interface Application {
  username: string
  id_type: string
  government_id_url: string
  selfie_url: string
  gcash_qr_url: string
}

/** Draws the three photos of each demo verification. They show no real document, and say "sample". */
export async function addDemoDocuments(backend: Backend) {
  const { rows } = await backend.database.asOwner((query) =>
    query<Application>(
      'select v.*, p.username from public.seller_verifications v join public.profiles p on p.id = v.user_id',
    ),
  )
  // Each picture is stored under the name its row already holds, so no row has to be updated
  // afterwards.
  const documents = rows.flatMap((application) => [
    { name: application.government_id_url, drawing: drawId(application) },
    { name: application.selfie_url, drawing: drawSelfie(application) },
    { name: application.gcash_qr_url, drawing: drawCode() },
  ])
  await Promise.all(
    documents.map(({ name, drawing }) =>
      storeDemoPicture(backend, { bucket: 'seller-verifications', name }, markAsSample(drawing)),
    ),
  )
}

/**
 * The banner comes after the drawing, so it covers whatever reaches below y 530. The selfie's
 * person does, ending at 60 + 250 * 1.9 = 535.
 */
const markAsSample = (drawing: string) => `
  <svg xmlns="http://www.w3.org/2000/svg" width="900" height="600" font-family="sans-serif">
    <rect width="900" height="600" fill="#3a3f4d"/>${drawing}
    <rect y="530" width="900" height="70" fill="#b3261e"/>
    <text x="450" y="578" font-size="36" font-weight="bold" text-anchor="middle" fill="#fff">SAMPLE · NOT A REAL DOCUMENT</text>
  </svg>`

/**
 * Drawn in a box of 200 by 250 from the origin, so that callers can place and scale it with a
 * transform.
 */
const PERSON =
  '<circle cx="100" cy="85" r="55" fill="#8d93a3"/><path d="M5 250a95 95 0 0 1 190 0z" fill="#8d93a3"/>'

const drawId = ({ username, id_type }: Application) => `
  <rect x="50" y="40" width="800" height="460" rx="28" fill="#eef0f4"/>
  <text x="90" y="115" font-size="44" font-weight="bold" fill="#27304a">${id_type}</text>
  <g transform="translate(90 180)"><rect width="200" height="250" fill="#d3d7e0"/>${PERSON}</g>
  <g fill="#27304a" font-size="28">
    <text x="330" y="230" font-size="40">${username.toUpperCase()}</text>
    <text x="330" y="300">No. 0000-0000-0000</text>
    <text x="330" y="350">Born 1 January 1995</text>
    <text x="330" y="400">1 Sample Street, Manila</text>
  </g>`

/**
 * The card is drawn second and overlaps the person's shoulder: it starts at x 454, while the
 * person reaches to about 480.
 */
const drawSelfie = (application: Application) => `
  <g transform="translate(110 60) scale(1.9)">${PERSON}</g>
  <g transform="translate(430 230) scale(.48)">${drawId(application)}</g>`

/** Draws a pattern that looks like a payment code, but can't be scanned. */
function drawCode(): string {
  // The sine of the squared position looks random but is the same on every run. Position 0 stays
  // empty, since its sine is 0, and position 1 is filled at x 281. The 15 by 15 grid of 26-unit
  // cells leaves a margin of 35 on each side of the white panel.
  const squares = Array.from({ length: 15 * 15 }, (_, place) =>
    Math.sin(place * place) > 0
      ? `<rect x="${255 + (place % 15) * 26}" y="${75 + Math.floor(place / 15) * 26}" width="26" height="26"/>`
      : '',
  )
  return `<rect x="220" y="40" width="460" height="460" rx="20" fill="#fff"/>${squares.join('')}`
}
