import type { ReactNode } from 'react'
import { languageOf } from './facts'
import { Picture } from './Picture'
import { PriceNote } from './PriceNote'

type SetHeaderProps = {
  title: string
  /** A line under the title: the Japanese name, or the code. */
  subtitle?: string | null
  facts?: string
  logo?: string | null
  logoAlt?: string
  /** Shown instead of a missing logo. */
  gameName?: string
  note: ReactNode
  /** The set's badges. */
  children: ReactNode
}

export function SetHeader({
  title,
  subtitle,
  facts,
  logo,
  logoAlt = '',
  gameName,
  note,
  children,
}: SetHeaderProps) {
  return (
    <header className="grid gap-2.5">
      <div className="flex items-center gap-3.5">
        {(logo || gameName) && (
          <div className="relative grid h-16 w-22 shrink-0 place-items-center rounded-md bg-surface px-2 text-center font-display font-semibold text-ink-soft text-xs">
            <Picture
              src={logo}
              alt={logoAlt}
              fallback={gameName}
              className="absolute inset-0 size-full object-contain p-1.5"
            />
          </div>
        )}
        <div className="min-w-0 text-ink-soft text-sm">
          <h1 lang={languageOf(title)} className="text-ink">
            {title}
          </h1>
          {subtitle && subtitle !== title && <p lang={languageOf(subtitle)}>{subtitle}</p>}
          {facts && <p>{facts}</p>}
        </div>
      </div>
      <div className="min-h-5">{children}</div>
      <PriceNote>{note}</PriceNote>
    </header>
  )
}

/**
 * Returns the badges of a set whose tiles are printings. `cardCount` is unknown if the set's own row is
 * missing.
 */
export function countPrintings(cardCount: number | undefined, printings: number) {
  return [
    `${cardCount || (printings > 0 ? '—' : 0)} cards`,
    printings > (cardCount ?? 0) && `${printings} variants`,
  ]
}
