import { useQuery } from '@tanstack/react-query'
import { Link } from '@tanstack/react-router'
import { LayersIcon } from 'lucide-react'
import { Picture } from '@/components/catalogue/card-database/Picture'
import { tileClass } from '@/components/catalogue/ecosystem/CardTile'
import { EcoSection } from '@/components/catalogue/ecosystem/EcoSection'
import { formatPrice } from '@/lib/base/format-price'
import { transformedImageUrl } from '@/lib/base/images/image-urls'
import { relatedCardsQuery } from '@/lib/catalogue/card-hub/hub-queries'
import { slugify } from '@/lib/catalogue/cards/slug'

type RelatedCardsProps = { slug: string; game?: string; setName?: string | null }

/** Links to the hubs of other cards of the set that are for sale. */
export function RelatedCards({ slug, game, setName }: RelatedCardsProps) {
  const { data: listings = [] } = useQuery(relatedCardsQuery(slug, game, setName))
  if (listings.length === 0) return null
  return (
    <EcoSection icon={LayersIcon} title={`Related Cards (${listings.length})`}>
      <ul className="grid grid-cols-2 gap-3 sm:grid-cols-4">
        {listings.map(({ id, set_name, title, price, thumbnail_url, image_url }) => (
          <li key={id}>
            <Link
              to="/card/$slug"
              params={{ slug: slugify(`${set_name ?? ''}-${title}`) || id }}
              className={tileClass}
            >
              <span className="relative aspect-square bg-raised">
                <Picture
                  src={transformedImageUrl(thumbnail_url ?? image_url, { width: 240 })}
                  alt=""
                  className="absolute size-full object-cover"
                />
              </span>
              <span className="mx-2.5 mt-2 line-clamp-2 font-medium text-sm">{title}</span>
              <span className="price mx-2.5 mt-auto mb-2">{formatPrice(price)}</span>
            </Link>
          </li>
        ))}
      </ul>
    </EcoSection>
  )
}
