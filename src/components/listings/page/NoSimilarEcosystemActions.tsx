import { Link } from '@tanstack/react-router'
import { EyeIcon, LayersIcon, TargetIcon } from 'lucide-react'
import { Button } from '@/components/ui/button'
import { Section } from '@/components/ui/section'
import { findCardLinks } from '@/lib/listings/page/card-links'
import type { ListingRecord } from '@/lib/listings/page/listing-page-queries'

/** Stands in for the similar listings when there are none. */
export function NoSimilarEcosystemActions({ listing }: { listing: ListingRecord }) {
  const { game, title, set_name, card_number } = listing
  const hub = findCardLinks(listing)?.card
  const card = set_name && card_number ? `${set_name}-${card_number}` : title
  return (
    <Section title="No other active listings yet" className="mt-8">
      <p className="mb-3 text-ink-soft text-md">
        This card doesn't appear often on Holvane. Set up signals so you don't miss the next one.
      </p>
      <div className="grid gap-2.5 sm:grid-cols-2">
        {hub && (
          <Button asChild>
            <Link to="/card/$game/$slug" params={hub}>
              <EyeIcon aria-hidden />
              View Card Hub
            </Link>
          </Button>
        )}
        <Button asChild>
          <Link to="/lf/new" search={{ q: title }}>
            <TargetIcon aria-hidden />
            Create LF Post
          </Link>
        </Button>
        <Button asChild>
          <Link to="/meta" search={{ game, card }}>
            <LayersIcon aria-hidden />
            View Decks Using This
          </Link>
        </Button>
      </div>
    </Section>
  )
}
