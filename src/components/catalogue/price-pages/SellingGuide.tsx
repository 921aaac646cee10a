/*
 * Holds the two peso panels of the price pages and the text for the rate. The selling guide works
 * from yen by itself, while the equivalent receives an amount that its caller has already
 * converted, along with the line that names the rate.
 */
import { Panel } from '@/components/ui/panel'
import { formatWholePhp } from '@/lib/catalogue/cards/external-price'

type SellingGuideProps = { yen: number; premiumLabel?: string; note?: string }

/**
 * Suggests prices in pesos. Like local sellers, it multiplies the yen price by a fixed factor, not by the
 * exchange rate.
 */
export function SellingGuide({ yen, premiumLabel = 'Premium / SP / Manga', note }: SellingGuideProps) {
  // For 1000 yen these give 350, 300 and 250 pesos. The labels serve as React keys, so a custom
  // premium label must differ from the other two.
  const multipliers = [
    { label: premiumLabel, value: 0.35 },
    { label: 'Hits', value: 0.3 },
    { label: 'Bulk / Regular', value: 0.25 },
  ]
  return (
    <Panel className="bg-ground/60 p-3">
      <p className="font-semibold text-ink-soft text-xs">PH Selling Guide</p>
      <ul className="mt-2 grid grid-cols-3 gap-2 text-center">
        {multipliers.map(({ label, value }) => (
          <li key={label} className="grid content-start text-2xs text-ink-faint">
            <span>x{value.toFixed(2)}</span>
            <span className="price text-ink text-md">{formatWholePhp(yen * value)}</span>
            <span>{label}</span>
          </li>
        ))}
      </ul>
      {note && <p className="mt-2 text-2xs text-ink-faint">{note}</p>}
    </Panel>
  )
}

type PesoEquivalentProps = { title: string; rateLine: string; pesos: number | null; note?: string }

export function PesoEquivalent({ title, rateLine, pesos, note }: PesoEquivalentProps) {
  return (
    <Panel className="bg-ground/60 p-3">
      <p className="flex flex-wrap justify-between gap-x-3 text-xs">
        <span className="font-semibold text-ink-soft">{title}</span>
        <span className="text-ink-faint">{rateLine}</span>
      </p>
      <p className="price mt-1 text-3xl">{pesos === null ? '—' : formatWholePhp(pesos)}</p>
      {note && <p className="mt-0.5 text-2xs text-ink-faint">{note}</p>}
    </Panel>
  )
}

/**
 * Rounds for display alone. A rate of 0.384 reads as ₱0.38, but 1000 yen multiplied by the full
 * rate are 384 pesos, not 380.
 */
export const describeYenRate = (rate: number) => `¥1 = ₱${rate.toFixed(2)}`
