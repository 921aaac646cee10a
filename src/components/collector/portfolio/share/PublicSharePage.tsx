import { useQuery } from '@tanstack/react-query'
import { getRouteApi, Link } from '@tanstack/react-router'
import { ShieldCheckIcon } from 'lucide-react'
import { Badge } from '@/components/ui/badge'
import { FigureGrid, FigureTile } from '@/components/ui/figure-tile'
import { Panel } from '@/components/ui/panel'
import { formatDate } from '@/lib/base/format-date'
import { pluralize } from '@/lib/base/pluralize'
import { php } from '@/lib/collector/portfolio/figures'
import { labelGame } from '@/lib/collector/portfolio/holding-terms'
import type { PublicShare } from '@/lib/collector/portfolio/share/public-share.server'
import { publicShareQuery } from '@/lib/collector/portfolio/share/share-queries'
import { Block, SmallPrint } from '../Block'
import { ContactSellerCard } from './ContactSellerCard'
import { SharedItems } from './SharedItems'
import { ShareUnavailableState } from './ShareUnavailableState'

const route = getRouteApi('/portfolio/share/$shareToken')

const MODES = {
  sellout: { name: 'Sellout', line: 'Cards available for offers or collection buyout.' },
  showcase: { name: 'Showcase', line: 'Read-only collection snapshot.' },
}

export function PublicSharePage() {
  const { shareToken } = route.useParams()
  const { data: answer, isPending, isLoadingError } = useQuery(publicShareQuery(shareToken))
  if (isPending)
    return (
      <p role="status" className="py-16 text-center text-ink-soft">
        Loading shared portfolio…
      </p>
    )
  if (isLoadingError || !answer.ok) return <ShareUnavailableState />
  if (answer.items.length === 0)
    return <ShareUnavailableState message="This shared portfolio has no visible cards." />

  const { share, items, totals, byGame } = answer
  return (
    <div className="grid grid-cols-1 gap-3">
      <div className="flex items-center justify-between">
        <Link to="/" className="link">
          Holvane
        </Link>
        <Badge tone="gold" className="uppercase">
          {MODES[share.mode].name}
        </Badge>
      </div>
      <ShareHeader {...answer} />
      {share.mode === 'sellout' && <ContactSellerCard {...answer} />}
      <FigureGrid className="sm:grid-cols-4">
        {totals.totalReferencePhp !== null && (
          <FigureTile label="Estimated Total" value={php(totals.totalReferencePhp)} />
        )}
        <FigureTile label="Total Cards" value={totals.itemCount} />
        <FigureTile label="Unique Cards" value={totals.uniqueCount} />
        <FigureTile label="Last Updated" value={formatDate(totals.lastUpdated)} />
      </FigureGrid>
      <GameBreakdown {...answer} />
      <SharedItems key={shareToken} items={items} games={Object.keys(byGame)} />
      <SmallPrint>
        Prices are estimated references and may differ from actual sale prices. Holvane Verified Sales remain
        the local marketplace reference when available.
      </SmallPrint>
    </div>
  )
}

function ShareHeader({ share, owner }: PublicShare) {
  const name = owner?.displayName ?? owner?.username
  return (
    <Panel className="wrap-anywhere grid gap-1.5">
      <h1>{share.title || 'Shared Holvane Portfolio'}</h1>
      <p className="text-ink-soft text-md">{MODES[share.mode].line}</p>
      {owner && name && (
        <p className="flex flex-wrap items-center gap-2 font-semibold">
          {owner.id ? (
            <Link to="/seller/$id" params={{ id: owner.id }} className="link">
              {name}
            </Link>
          ) : (
            name
          )}
          {owner.verified && (
            <Badge tone="good">
              <ShieldCheckIcon aria-hidden />
              Verified
            </Badge>
          )}
        </p>
      )}
      {share.sellerNote && (
        <p className="mt-1.5 whitespace-pre-line border-line border-t pt-3 text-md">{share.sellerNote}</p>
      )}
    </Panel>
  )
}

function GameBreakdown({ share: { settings }, byGame }: PublicShare) {
  const games = Object.entries(byGame)
  if (games.length < 2 || !settings.showGameBreakdown) return null
  return (
    <Block title="Game breakdown">
      <FigureGrid className="gap-3 sm:grid-cols-4">
        {games.map(([game, { count, totalPhp }]) => (
          <FigureTile
            key={game}
            bare
            label={labelGame(game)}
            value={pluralize(count, 'item')}
            sub={totalPhp !== null && php(totalPhp)}
          />
        ))}
      </FigureGrid>
    </Block>
  )
}
