import type { UseQueryResult } from '@tanstack/react-query'
import { SearchXIcon } from 'lucide-react'
import type { ReactNode } from 'react'
import { EmptyState } from '@/components/ui/empty-state'
import { QueryError } from '@/components/ui/query-error'
import { Section } from '@/components/ui/section'
import { Skeleton } from '@/components/ui/skeleton'
import { cn } from '@/lib/base/cn'
import { BackRow } from './BackRow'
import { languageOf } from './facts'
import { CardPicture, EagerPictures } from './Picture'

// On phones, the picture is next to the name, so that the price is visible without scrolling.
const frameClass =
  'grid grid-cols-[44%_minmax(0,1fr)] items-start gap-4 max-[22rem]:grid-cols-[36%_minmax(0,1fr)] sm:grid-cols-[17.5rem_minmax(0,1fr)] sm:grid-rows-[auto_1fr] sm:gap-x-6'
const detailsClass = 'grid min-w-0 grid-cols-1 gap-4 max-sm:col-span-2'

type CardFrameProps = {
  image: string | null
  imageAlt: string
  missingImage?: string
  name: string
  /** Lines under the name. Empty ones are left out. */
  lines: readonly (string | null | undefined | false)[]
  badges: ReactNode
  /** Printings, actions and prices. */
  children: ReactNode
}

/** The top of a card's page. */
export function CardFrame({ image, imageAlt, missingImage, name, lines, badges, children }: CardFrameProps) {
  return (
    <div className={frameClass}>
      <EagerPictures value>
        <CardPicture src={image} alt={imageAlt} missing={missingImage} className="rounded-md sm:row-span-2" />
      </EagerPictures>
      <header className="grid gap-1.5 text-ink-soft text-sm">
        <h1 lang={languageOf(name)} className="wrap-anywhere text-ink max-sm:text-xl">
          {name}
        </h1>
        {lines.map(
          (line) =>
            line && (
              <p key={line} lang={languageOf(line)}>
                {line}
              </p>
            ),
        )}
        <div className="mt-1 grid gap-2">{badges}</div>
      </header>
      <div className={detailsClass}>{children}</div>
    </div>
  )
}

type NoCardProps = {
  query: UseQueryResult
  back: ReactNode
  /** The message when the query found no card. */
  missing: string
  missingHint?: string
}

/** Shown instead of a card: while it loads, after an error, and when there is no such card. */
export function NoCard({ query, back, missing, missingHint }: NoCardProps) {
  return (
    <>
      <BackRow>{back}</BackRow>
      {query.isPending && <CardDetailSkeleton />}
      {query.isError && (
        <QueryError
          message="Unable to load this card."
          detail={query.error.message || 'Unknown error'}
          onRetry={query.refetch}
        />
      )}
      {query.isSuccess && (
        <EmptyState icon={SearchXIcon} title={missing}>
          {missingHint}
        </EmptyState>
      )}
    </>
  )
}

/** As high as the screen, so that nobody sees the footer move when the card appears. */
export function CardDetailSkeleton() {
  return (
    <div role="status" className={cn(frameClass, 'min-h-dvh content-start')}>
      <span className="sr-only">Loading…</span>
      <Skeleton className="aspect-5/7 rounded-md sm:row-span-2" />
      <div className="grid gap-2.5">
        <Skeleton className="h-7 w-4/5" />
        <Skeleton className="h-4 w-3/5" />
        <Skeleton className="h-5 w-2/5" />
      </div>
      <div className={detailsClass}>
        <Skeleton className="h-11" />
        <Skeleton className="h-52" />
      </div>
    </div>
  )
}

export function RulesText({ lines }: { lines: readonly string[] | null }) {
  if (!lines?.length) return null
  return (
    <Section title="Rules Text">
      <div className="grid gap-2 text-ink-soft">
        {lines.map((line) => (
          <p key={line}>{line}</p>
        ))}
      </div>
    </Section>
  )
}
