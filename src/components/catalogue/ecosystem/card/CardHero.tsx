import { FactBadges } from '@/components/catalogue/card-database/facts'
import { LANGUAGES } from '@/data/marketplace'
import { pluralize } from '@/lib/base/pluralize'
import { labelGameSegment } from '@/lib/catalogue/cards/slug-card'
import type { CardVariant } from '@/lib/catalogue/ecosystem/card-family'
import type { CardEcosystemView } from '@/lib/catalogue/ecosystem/use-card-ecosystem'
import { labelOf } from '@/lib/listings/labels'
import { EcoPicture, Initials } from '../EcoPicture'
import { Tag } from '../Tag'

export function CardHero({ view, variant }: { view: CardEcosystemView; variant: CardVariant | undefined }) {
  const { displayName, setCode, cardNumber } = view.card
  const cheapest = view.listings.data?.[0]
  const language = (cheapest ?? view.sales.data?.[0])?.language
  const deckCount = view.play?.data?.deckCount ?? 0
  const variantLabel = variant && !variant.isBase && variant.variantLabel
  return (
    <header className="flex items-start gap-4">
      <EcoPicture
        isHero
        src={variant?.image_url ?? cheapest?.thumbnail_url ?? cheapest?.image_url}
        code={view.isOnePiece ? view.code : null}
        name={displayName}
        alt={variant?.name ?? displayName}
        fallback={
          <span className="grid justify-items-center text-ink-soft text-xs">
            <Initials name={displayName} />
            {setCode ?? '—'}
          </span>
        }
        className="w-38 rounded-sm sm:w-48"
      >
        <span className="absolute inset-x-1 bottom-1.5 flex flex-col items-center gap-1">
          {variantLabel && (
            <Tag tone="meta" isOnPicture>
              {variantLabel}
            </Tag>
          )}
          {deckCount > 0 && (
            <Tag tone="rising" isOnPicture className="tracking-normal">
              In {pluralize(deckCount, 'public deck')}
            </Tag>
          )}
        </span>
      </EcoPicture>
      <div className="wrap-anywhere grid min-w-0 grid-cols-1 gap-1.5">
        <p className="text-ink-faint text-sm">{labelGameSegment(view.game)} · Card Hub</p>
        <h1 className="max-sm:text-xl">{displayName}</h1>
        <FactBadges
          facts={[
            setCode,
            cardNumber && `#${cardNumber}`,
            language && labelOf(LANGUAGES, language),
            variant?.rarity,
            variantLabel,
          ]}
        />
      </div>
    </header>
  )
}
