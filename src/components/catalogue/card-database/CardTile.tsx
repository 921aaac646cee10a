import { Link } from '@tanstack/react-router'
import type { ComponentProps, ReactNode } from 'react'
import { Button } from '@/components/ui/button'
import { useOwnUrl } from '@/lib/catalogue/card-database/use-url-search'
import type { PriceDisplay } from '@/lib/catalogue/cards/external-price'
import { languageOf } from './facts'
import { CardPicture } from './Picture'

/** A link made with the router's `linkOptions`, which checks it against the routes. */
export type PageLink = { to: string; params?: object; search?: object }

/** A link to a card. The card's page then links back to exactly this list. */
function CardLink({ link, ...props }: Omit<ComponentProps<'a'>, 'href'> & { link: PageLink }) {
  const options = { ...link, search: { ...link.search, from: useOwnUrl() } }
  return <Link {...props} {...(options as { to: string })} state={{ isOpenedFromList: true }} />
}

type CardTileProps = {
  link: PageLink
  image: string | null
  /** The default is the name. */
  imageAlt?: string
  missingImage?: string
  /** Shown on top of the picture, in its top right corner. */
  overlay?: ReactNode
  name: string
  /** A second line: the Japanese name, a version, a printing. */
  subName?: string | null
  price: ReactNode
  /** Shown next to "View", for example the button that adds the card to a portfolio. */
  action?: ReactNode
  /** Small details between the name and the price. */
  children: ReactNode
}

export function CardTile({
  link,
  image,
  imageAlt,
  missingImage,
  overlay,
  name,
  subName,
  price,
  action,
  children,
}: CardTileProps) {
  return (
    <article className="flex h-full flex-col overflow-hidden rounded-md bg-surface">
      {/* The keyboard skips this link, since "View" opens the same page. */}
      <CardLink link={link} tabIndex={-1} className="relative block">
        <CardPicture src={image} alt={imageAlt ?? name} missing={missingImage} />
        {overlay && (
          <span className="absolute top-1.5 right-1.5 grid rounded-sm bg-black/80 px-2 py-1 text-end text-2xs">
            {overlay}
          </span>
        )}
      </CardLink>
      <div className="flex flex-1 flex-col gap-1.5 p-2.5 text-ink-soft text-xs">
        <div>
          <h2 lang={languageOf(name)} className="line-clamp-2 font-sans text-ink text-md">
            {name}
          </h2>
          {subName && (
            <p lang={languageOf(subName)} className="truncate">
              {subName}
            </p>
          )}
        </div>
        {children}
        <div className="mt-auto pt-0.5">{price}</div>
        <div className="mt-0.5 flex gap-1.5 *:min-w-0 *:flex-1 *:px-1.5">
          <Button size="sm" asChild>
            <CardLink link={link} aria-label={`View ${name}`}>
              View
            </CardLink>
          </Button>
          {action}
        </div>
      </div>
    </article>
  )
}

type TilePriceProps = PriceDisplay & { caption?: string; missing?: string; children?: ReactNode }

export function TilePrice({
  caption,
  primary,
  secondary,
  missing = 'No market reference yet',
  children,
}: TilePriceProps) {
  if (!primary) return <p className="text-ink-faint">{missing}</p>
  return (
    <>
      {caption && <p className="text-2xs text-ink-faint">{caption}</p>}
      <p className="flex flex-wrap items-baseline gap-x-1.5">
        <span className="price text-ink text-lg">{primary}</span>
        {secondary && <span className="text-ink-faint">{secondary}</span>}
      </p>
      {children}
    </>
  )
}
