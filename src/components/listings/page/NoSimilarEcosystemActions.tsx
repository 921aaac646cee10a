import { Link } from '@tanstack/react-router'
import { CoinsIcon, EyeIcon, LayersIcon, TargetIcon } from 'lucide-react'
import { Button } from '@/components/ui/button'
import { Section } from '@/components/ui/section'
import { findCardLinks } from '@/lib/listings/page/card-links'
import type { ListingRecord } from '@/lib/listings/page/listing-page-queries'

/** Shown instead of the similar listings when there are none. */
export function NoSimilarEcosystemActions({
  listing: { game, set_name, card_number, title, card_id, print },
}: {
  listing: ListingRecord
}) {
  // The links omit the language, since a card this rare may only have been sold in another one.
  const links = findCardLinks({ game, set_name, card_number, title, card_id, print })
  return (
    <Section title="No other active listings yet" className="mt-8">
      <p className="mb-3 text-ink-soft text-md">
        This card doesn't appear often on Holvane. Set up signals so you don't miss the next one.
      </p>
      <div className="grid gap-2.5 sm:grid-cols-2">
        {links && (
          <>
            <Button asChild>
              <Link to="/card/$game/$slug" params={links.card}>
                <EyeIcon aria-hidden />
                View Card Hub
              </Link>
            </Button>
            <Button asChild>
              <Link {...links.market}>
                <CoinsIcon aria-hidden />
                View Market Hub
              </Link>
            </Button>
          </>
        )}
        <Button asChild>
          <Link to="/lf/new" search={{ q: title }}>
            <TargetIcon aria-hidden />
            Create LF Post
          </Link>
        </Button>
        <Button asChild>
          <Link
            to="/meta"
            search={{ game, card: set_name && card_number ? `${set_name}-${card_number}` : title }}
          >
            <LayersIcon aria-hidden />
            View Decks Using This
          </Link>
        </Button>
      </div>
    </Section>
  )
}
