/*
 * Renders a static guide to card conditions: an introduction, a reminder that sellers declare the
 * condition themselves, one panel per grade and a note on slabbed cards. The panels are built from
 * a constant array, so the page needs no props, state or requests. To change a grade's wording, or
 * to add a grade, it is enough to edit that array.
 */
import { Notice } from '@/components/ui/notice'
import { Panel } from '@/components/ui/panel'

/**
 * Ordered from best to worst. The page renders the entries in an ordered list without sorting
 * them, so a new grade must be inserted at its place in the scale. The code is also the React key
 * and must be unique. The array isn't exported, so a change here affects this guide alone.
 */
const GRADES = [
  {
    code: 'M',
    name: 'Mint',
    description:
      'No flaw of any kind. Sharp corners, perfect centering and a glossy surface, without whitening, scratches or print defects. As if from a freshly opened pack.',
  },
  {
    code: 'NM',
    name: 'Near Mint',
    description:
      'Looks unplayed under normal light. Only tiny edge nicks, a very light scuff or slight off-centering; no creases or heavy whitening. The usual grade of traded singles.',
  },
  {
    code: 'LP',
    name: 'Lightly Played',
    description:
      'Wear shows only on a close look: light edge whitening, small scratches, soft corners or light scuffs. Still playable in sleeves. No creases or bends.',
  },
  {
    code: 'MP',
    name: 'Moderately Played',
    description:
      'Clear wear: whitening on edges or corners, surface scratches, scuffing or border wear. At most a very light bend, and no crease across the face.',
  },
  {
    code: 'HP',
    name: 'Heavily Played',
    description:
      'Heavy wear: strong whitening, creases, deep scratches, water marks or large areas of surface damage. The card is still whole and recognisable.',
  },
  {
    code: 'DMG',
    name: 'Damaged',
    description:
      'Severe damage: tears, holes, heavy creasing, ink or water damage, writing or missing pieces. Worth little beyond filling a playset or casual play.',
  },
]

/**
 * From the `sm` breakpoint the list has two columns and fills row by row, so the scale reads left
 * to right, then down: M and NM share the first row, LP and MP the second.
 */
export function ConditionsPage() {
  return (
    <>
      <h1>TCG Condition Guide</h1>
      <p className="mt-1 text-ink-soft text-md">
        Standard grading terms used across Pokémon, Magic, Yu-Gi-Oh!, One Piece, and other trading card games.
      </p>
      <Notice tone="warn" className="mt-4">
        <strong>Reminder:</strong> Condition is seller-declared. Buyers should verify photos before payment.
      </Notice>
      <ol className="mt-4 grid gap-3 sm:grid-cols-2">
        {GRADES.map(({ code, name, description }) => (
          <Panel asChild key={code}>
            <li>
              <div className="flex items-center gap-2.5">
                <span className="grid h-7 min-w-11 place-items-center rounded-sm bg-gold/13 font-bold text-gold-light text-xs">
                  {code}
                </span>
                <h2>{name}</h2>
              </div>
              <p className="mt-2 text-ink-soft text-md">{description}</p>
            </li>
          </Panel>
        ))}
      </ol>
      <p className="mt-6 text-center text-ink-faint text-sm">
        Slabbed/graded cards (PSA, BGS, CGC, etc.) use numeric grades and should be listed under the Slab
        category.
      </p>
    </>
  )
}
