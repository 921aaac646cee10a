/*
 * Draws the top of a breaker's profile: name, badges, follow button, bio, games and four figures.
 * The profile row is required, while the access row and the totals may still be loading, so each
 * has a fallback and the header can appear before they arrive. What the access row says about bio
 * and games takes precedence over the member's general profile. The average rating is worked out
 * here from the list of ratings.
 */
import { BadgeCheckIcon, ShieldCheckIcon, StarIcon, TrophyIcon, TruckIcon } from 'lucide-react'
import { Avatar } from '@/components/ui/avatar'
import { Badge } from '@/components/ui/badge'
import { FigureGrid, FigureTile } from '@/components/ui/figure-tile'
import { Panel } from '@/components/ui/panel'
import type { Tables } from '@/lib/backend/database-types'
import { type BreakerRecord, earnedBadges } from '@/lib/community/breaks/break-state'
import { spellOut } from '@/lib/community/breaks/break-terms'
import type { Breaker } from '@/lib/community/breaks/breaker-queries'
import { BreakerProfileBadge } from './BreakerProfileBadge'
import { FollowBreakerButton } from './FollowBreakerButton'

/**
 * Stands in until the totals are loaded, and its type also defines the shape of the totals prop. A
 * new figure added here becomes required of the caller's data too.
 */
const NO_TOTALS = { followers: 0, successfulBreaks: 0, totalBreaks: 0, verifiedSales: 0 }

/**
 * access may be undefined before it has loaded or null when there is no row; both are read with ?.
 * and treated alike.
 */
type BreakerHeaderProps = {
  breaker: Breaker
  access?: Tables<'breaker_access'> | null
  totals?: typeof NO_TOTALS
  ratings: readonly { stars: number | null }[]
}

/**
 * The default for totals applies to undefined and would not catch null, which the prop type rules
 * out.
 */
export function BreakerHeader({ breaker, access, totals = NO_TOTALS, ratings }: BreakerHeaderProps) {
  const name = breaker.display_name || breaker.username || 'Breaker'
  // || and not ??, so an empty bio in the access row also gives way to the one in the profile.
  const bio = access?.bio || breaker.bio
  // An empty list counts as not filled in: [] has length 0, and the games of the profile are used
  // instead.
  const games = access?.favorite_games.length ? access.favorite_games : breaker.favorite_games
  // The average of the stars: 5, 4 and 4 give 13 / 3 = 4.33, shown as "4.3". With no ratings the
  // divisor is 1 and not 0, so the result is 0 instead of NaN, and the tile shows a dash without a
  // star.
  const rating = ratings.reduce((sum, { stars }) => sum + (stars ?? 0), 0) / (ratings.length || 1)
  return (
    <Panel className="grid grid-cols-1 gap-3 p-4">
      <div className="flex items-center gap-3.5">
        <Avatar name={name} src={breaker.avatar_url} size="lg" />
        <div className="min-w-0">
          <div className="flex flex-wrap items-center gap-x-2 gap-y-1">
            <h1 className="min-w-0 text-xl">{name}</h1>
            <BreakerProfileBadge userId={breaker.id} />
          </div>
          <p className="mt-0.5 text-ink-faint text-md">@{breaker.username}</p>
        </div>
      </div>
      <BreakerBadges {...totals} verified={access?.verified ?? false} />
      <FollowBreakerButton breakerId={breaker.id} compact />
      {bio && <p className="whitespace-pre-line text-ink-soft">{bio}</p>}
      <div className="flex flex-wrap gap-1.5 empty:hidden">
        {games.map((game) => (
          <Badge key={game}>{spellOut(game)}</Badge>
        ))}
      </div>
      <FigureGrid className="gap-y-3 border-line border-t pt-3 sm:grid-cols-4 [&_dd]:text-lg *:flex *:flex-col-reverse">
        <FigureTile bare label="Successful Breaks" value={totals.successfulBreaks} />
        <FigureTile bare label="Followers" value={totals.followers} />
        <FigureTile bare label="Verified Sales" value={totals.verifiedSales} />
        <FigureTile
          bare
          label="Rating"
          value={
            <span className="flex items-center gap-1">
              {rating > 0 && <StarIcon aria-hidden className="size-4 fill-gold text-gold" />}
              {rating > 0 ? rating.toFixed(1) : '—'}
            </span>
          }
        />
      </FigureGrid>
    </Panel>
  )
}

/**
 * The keys have to match the names that earnedBadges returns, since each name serves as lookup
 * key, React key and visible text. A name without an entry here would leave Icon undefined, and
 * React can't render that.
 */
const BADGE_ICONS = {
  'Verified Breaker': BadgeCheckIcon,
  'Trusted Breaker': ShieldCheckIcon,
  'Fast Shipper': TruckIcon,
  'High Completion': TrophyIcon,
}

/**
 * Receives the totals spread out as props, with verified added from the access row. When no badge
 * is earned the wrapper has no children, and empty:hidden removes it so it leaves no gap in the
 * grid.
 */
function BreakerBadges(record: BreakerRecord) {
  return (
    <div className="flex flex-wrap gap-1.5 empty:hidden">
      {earnedBadges(record).map((badge) => {
        // The capital letter is needed: JSX takes a lowercase name for an HTML tag.
        const Icon = BADGE_ICONS[badge]
        return (
          <Badge key={badge} tone={badge === 'Verified Breaker' ? 'gold' : 'neutral'}>
            <Icon aria-hidden />
            {badge}
          </Badge>
        )
      })}
    </div>
  )
}
