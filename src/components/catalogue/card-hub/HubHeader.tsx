import { PackageIcon, Share2Icon } from 'lucide-react'
import type { ComponentProps, ReactNode } from 'react'
import { BackRow, BackToParent } from '@/components/catalogue/card-database/BackRow'
import { FactBadges } from '@/components/catalogue/card-database/facts'
import { EcoPicture } from '@/components/catalogue/ecosystem/EcoPicture'
import { Badge } from '@/components/ui/badge'
import { Button } from '@/components/ui/button'
import { FigureGrid, FigureTile } from '@/components/ui/figure-tile'
import { sharePage } from '@/lib/base/share-page'

type HubHeaderProps = {
  /** The text of the link back to the marketplace. */
  backLabel: string
  /** The card's name, for the picture's `alt` text and the share sheet. */
  name: string
  image: string | null | undefined
  badges: string[]
  eyebrow: string
  heading: string
  subheading?: string
  facts: ComponentProps<typeof FactBadges>['facts']
  /** The value is `undefined`, not 0, while a count is loading or if it couldn't be loaded. */
  counts: { label: string; value: number | undefined }[]
  note?: string | null
  /** Shown next to "Share". */
  actions?: ReactNode
}

export function HubHeader(props: HubHeaderProps) {
  const { name, counts } = props
  return (
    <header className="grid grid-cols-1 gap-3">
      <div>
        <BackRow>
          <BackToParent to="/browse">{props.backLabel}</BackToParent>
        </BackRow>
        <CardIdentity {...props} />
      </div>
      <FigureGrid
        className={counts.length > 4 ? 'grid-cols-3 *:first:col-span-2 sm:grid-cols-6' : 'sm:grid-cols-4'}
      >
        {counts.map(({ label, value }) => (
          <FigureTile key={label} label={label} value={value?.toLocaleString('en-US') ?? '—'} />
        ))}
      </FigureGrid>
      {props.note && <p className="text-ink-faint text-sm">{props.note}</p>}
      <div className="flex flex-wrap items-center gap-2.5">
        <Button size="sm" onClick={() => sharePage(name, location.href)}>
          <Share2Icon aria-hidden />
          Share
        </Button>
        {props.actions}
      </div>
    </header>
  )
}

function CardIdentity({ name, image, badges, eyebrow, heading, subheading, facts }: HubHeaderProps) {
  return (
    <div className="flex items-start gap-4">
      <EcoPicture
        isHero
        src={image}
        name={name}
        alt={name}
        fallback={<PackageIcon aria-hidden className="size-10 text-ink-faint" />}
        className="w-38 rounded-sm sm:w-48"
      >
        <span className="absolute inset-x-1.5 bottom-1.5 flex flex-col-reverse items-start gap-1">
          {badges.map((badge) => (
            <Badge key={badge} variant="overlay">
              {badge}
            </Badge>
          ))}
        </span>
      </EcoPicture>
      <div className="wrap-anywhere grid min-w-0 grid-cols-1 gap-1.5">
        <p className="text-ink-faint text-sm">{eyebrow}</p>
        <h1 className="max-sm:text-xl">{heading}</h1>
        {subheading && <p className="text-ink-soft text-sm">{subheading}</p>}
        <FactBadges facts={facts} />
      </div>
    </div>
  )
}
