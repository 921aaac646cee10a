/*
 * Introduces the marketplace to newcomers: a numbered list of things to do, three reasons to
 * choose it, and two buttons that lead on. The texts live in two constant arrays, STEPS and
 * PILLARS, and the page maps over them, so a new entry needs no new markup. STEPS goes through
 * StepTile, which adds the number and the link, while PILLARS is rendered in place. There is no
 * state and no loading.
 */
import { Link } from '@tanstack/react-router'
import { BadgeCheckIcon, ChevronRightIcon, HeartHandshakeIcon, ShieldCheckIcon } from 'lucide-react'
import { Button } from '@/components/ui/button'
import { Panel } from '@/components/ui/panel'
import { Section } from '@/components/ui/section'

type Step = {
  title: string
  body: string
  /**
   * A path within the app, given to the router's Link. Its type is a plain string, so renaming a
   * route means searching for the path here too.
   */
  link: { label: string; to: string }
}

/**
 * The order here is the order on the page and decides the numbers. Titles serve as React keys, so
 * two steps must not share one.
 */
const STEPS: Step[] = [
  {
    title: 'Browse the Marketplace',
    body: 'Find sealed products, graded slabs and singles from collectors across the Philippines. Filter by game, condition and grade.',
    link: { label: 'Browse listings', to: '/browse' },
  },
  {
    title: "Post What You're Looking For",
    body: "Can't find a card? Post an LF request and let sellers come to you.",
    link: { label: 'Open LF Board', to: '/lf' },
  },
  {
    title: 'Bid on Live Auctions',
    body: 'Bid in real time on grails, slabs and chase cards, with reserves, buy-now prices and watchlists.',
    link: { label: 'View auctions', to: '/auctions' },
  },
  {
    title: 'Watch Live Breaks',
    body: 'Join live breaks run by approved breakers, and follow your favorites to catch the next one.',
    link: { label: 'See live breaks', to: '/breaks' },
  },
  {
    title: 'Sell with Confidence',
    body: 'A listing takes minutes. Agree on meetup or shipping, take offers, and record verified sales: the buyer confirms each one, which protects both sides.',
    link: { label: 'Start selling', to: '/sell' },
  },
]

/**
 * Holds the icon components themselves, not rendered elements, so that the page can choose their
 * size and color. The grid has three columns from the sm width on, so a fourth entry would start a
 * second row.
 */
const PILLARS = [
  {
    icon: BadgeCheckIcon,
    title: 'Verified Sales',
    body: 'Our market data comes from transactions that the buyer has confirmed.',
  },
  {
    icon: ShieldCheckIcon,
    title: 'Trusted Sellers',
    body: 'Seller tiers, badges and reviews help you buy with confidence.',
  },
  {
    icon: HeartHandshakeIcon,
    title: 'Collector-First',
    body: 'Everything is built around how collectors buy, sell, trade and break cards.',
  },
]

export function HowItWorksPage() {
  // The index starts at 0, so the first step gets number 1 and the fifth gets 5. The map over
  // PILLARS renames icon to Icon because JSX takes a lowercase tag for an HTML element. Panel is
  // used with asChild around each li, which keeps the list items direct children of their list.
  return (
    <>
      <header>
        <p className="font-semibold text-gold text-sm">How it works</p>
        <h1 className="mt-1">
          Welcome to <span className="text-gold">Holvane</span>
        </h1>
        <p className="mt-2 max-w-prose text-ink-soft">
          The collector-first marketplace for trading cards in the Philippines: Pokémon, One Piece, Magic,
          Lorcana and more.
        </p>
      </header>
      <ol className="mt-5 grid gap-3">
        {STEPS.map((step, index) => (
          <StepTile key={step.title} number={index + 1} {...step} />
        ))}
      </ol>
      <Section title="What makes Holvane different" className="mt-7">
        <ul className="grid gap-3 sm:grid-cols-3">
          {PILLARS.map(({ icon: Icon, title, body }) => (
            <Panel key={title} asChild>
              <li className="flex gap-3 sm:flex-col">
                <Icon aria-hidden className="size-6 shrink-0 text-gold" />
                <div>
                  <h3>{title}</h3>
                  <p className="mt-0.5 text-ink-soft text-md">{body}</p>
                </div>
              </li>
            </Panel>
          ))}
        </ul>
      </Section>
      <div className="mt-7 flex flex-wrap gap-3 max-sm:*:grow">
        <Button variant="main" asChild>
          <Link to="/browse">Browse Marketplace</Link>
        </Button>
        <Button asChild>
          <Link to="/safety">Safety tips</Link>
        </Button>
      </div>
    </>
  )
}

function StepTile({ number, title, body, link }: Step & { number: number }) {
  // The link is at least 44 pixels high (min-h-11) to be easy to tap, and the negative margin
  // takes 8 of them back so that the tile doesn't look too tall at the bottom.
  return (
    <Panel asChild>
      <li>
        <p className="font-semibold text-gold text-xs">Step {number}</p>
        <h2 className="mt-0.5">{title}</h2>
        <p className="mt-1 max-w-prose text-pretty text-ink-soft">{body}</p>
        <Link
          to={link.to}
          className="-mb-2 inline-flex min-h-11 items-center font-semibold text-gold text-sm"
        >
          {link.label}
          <ChevronRightIcon aria-hidden className="size-4" />
        </Link>
      </li>
    </Panel>
  )
}
