/*
 * Lays out small print about prices beside an info icon, and holds the wordings that pages can
 * share. Two of them are fragments because they stress a phrase with `em`, and the others are
 * plain strings, which also fit where only text is accepted.
 */
import { InfoIcon } from 'lucide-react'
import type { ReactNode } from 'react'

/** A note on prices in small print, such as where they come from. */
export function PriceNote({ children }: { children: ReactNode }) {
  // The inner span makes the text a single flex item. Without it, each `em` and each stretch of
  // text around it would become a separate column with a gap. The `em` rules show stress by weight
  // and colour instead of italics.
  return (
    <p className="flex gap-2 text-ink-faint text-xs [&_em]:font-semibold [&_em]:text-ink-soft [&_em]:not-italic">
      <InfoIcon aria-hidden className="mt-px size-3.5 shrink-0" />
      <span>{children}</span>
    </p>
  )
}

export const FROM_YUYUTEI = (
  <>
    Prices shown are <em>External Market References</em> from Yuyutei and may differ from PH market prices.
  </>
)

export const CONVERTED_ESTIMATES = (
  <>
    Prices shown are <em>Estimated Market References</em> converted to PHP. They may differ from actual PH
    market prices.
  </>
)

export const EXTERNAL_REFERENCES =
  'Prices are external market references and may differ from actual Philippine market prices. Holvane Verified Sales remain the local reference.'

export const CONVERTED_FROM_USD =
  'PHP values are converted estimates from USD references and may differ from actual Philippine market prices. Holvane Verified Sales remain the local marketplace reference.'

export const ESTIMATED_PESOS =
  'PHP values are estimates converted from external market references and may differ from actual Philippine market prices.'

export const MAY_DIFFER =
  'External market references may differ from actual Philippine market prices. Holvane Verified Sales remain the local marketplace reference.'
