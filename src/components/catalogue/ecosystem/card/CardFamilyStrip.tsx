import type { UseQueryResult } from '@tanstack/react-query'
import { GemIcon } from 'lucide-react'
import { HScroll } from '@/components/ui/h-scroll'
import { cn } from '@/lib/base/cn'
import type { CardFamily, CardVariant } from '@/lib/catalogue/ecosystem/card-family'
import { narrowSlotClass, tileClass } from '../CardTile'
import { EcoPicture } from '../EcoPicture'
import { EcoSection } from '../EcoSection'
import { QueryResult } from '../QueryResult'
import { Tag } from '../Tag'

type CardFamilyStripProps = {
  family: UseQueryResult<CardFamily>
  chosen: CardVariant | undefined
  onChoose: (code: string) => void
}

export function CardFamilyStrip({ family, chosen, onChoose }: CardFamilyStripProps) {
  const count = family.data?.variants.length ?? 0
  if (count < 2 && !family.isLoadingError) return null
  return (
    <EcoSection
      icon={GemIcon}
      title="Card Family"
      subtitle="Collectible variants of the same playable card — gameplay data is shared, marketplace data stays separate."
      action={count > 0 && `${count} variants`}
    >
      <QueryResult query={family} placeholder="h-55">
        {({ baseCode, variants }) => (
          <>
            <HScroll>
              {variants.map((variant) => (
                <li key={variant.code} className={narrowSlotClass}>
                  <VariantButton variant={variant} isChosen={variant === chosen} onChoose={onChoose} />
                </li>
              ))}
            </HScroll>
            <p className="mt-2 text-ink-faint text-xs">
              Playable identity: {baseCode} — gameplay sections below aggregate every variant under this base.
            </p>
          </>
        )}
      </QueryResult>
    </EcoSection>
  )
}

type VariantButtonProps = { variant: CardVariant; isChosen: boolean; onChoose: (code: string) => void }

function VariantButton({ variant, isChosen, onChoose }: VariantButtonProps) {
  const { code, name, variantLabel } = variant
  return (
    <button
      type="button"
      aria-pressed={isChosen}
      onClick={() => onChoose(code)}
      className={cn(tileClass, 'w-full border-2', isChosen ? 'border-gold' : 'border-transparent')}
    >
      <EcoPicture src={variant.image_url} name={name} alt={`${name} (${variantLabel})`} className="w-full">
        <Tag tone={variant.isBase ? 'staple' : 'meta'} isOnPicture className="absolute top-1.5 right-1.5">
          {variantLabel}
        </Tag>
      </EcoPicture>
      <span className="grid w-full grid-cols-1 p-2 text-xs">
        <span className="truncate font-semibold">{code}</span>
        <span className="truncate text-ink-faint">{variant.rarity || '—'}</span>
      </span>
    </button>
  )
}
