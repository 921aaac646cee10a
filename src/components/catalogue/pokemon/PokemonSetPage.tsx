import { type UseInfiniteQueryResult, useInfiniteQuery, useQuery } from '@tanstack/react-query'
import { getRouteApi, Link } from '@tanstack/react-router'
import { useEffect, useMemo } from 'react'
import { BackRow, BackToParent, sideLinkClass } from '@/components/catalogue/card-database/BackRow'
import { FactBadges, joinFacts } from '@/components/catalogue/card-database/facts'
import { ListEnd, RetryNotice } from '@/components/catalogue/card-database/HubList'
import { EXTERNAL_REFERENCES } from '@/components/catalogue/card-database/PriceNote'
import { SetCards } from '@/components/catalogue/card-database/SetCards'
import { SetHeader } from '@/components/catalogue/card-database/SetHeader'
import { LoadMore } from '@/components/ui/load-more'
import { displayLang } from '@/lib/catalogue/pokemon/pokemon-language'
import { pokemonNames } from '@/lib/catalogue/pokemon/pokemon-names'
import { pokemonSetCardsQuery, pokemonSetQuery } from '@/lib/catalogue/pokemon/pokemon-queries'
import { POKEMON_SET } from '@/lib/catalogue/pokemon/pokemon-set'
import type { PokemonSetDetail } from '@/lib/catalogue/pokemon/pokemon-sets.server'
import { PokemonCardTile } from './PokemonCardTile'
import { SetStatus } from './SetStatus'

const route = getRouteApi('/pokemon-db/sets/$expansionId')

export function PokemonSetPage() {
  const { expansionId } = route.useParams()
  const setQuery = useQuery(pokemonSetQuery(expansionId))
  const list = useInfiniteQuery(pokemonSetCardsQuery(expansionId))
  const cards = useMemo(() => list.data?.pages.flatMap((page) => page.cards), [list.data])
  const firstPage = list.data?.pages[0]
  useWholeList(list)

  return (
    <>
      <BackRow>
        <BackToParent to="/pokemon-db">Back to Pokémon Sets</BackToParent>
        <Link to="/card-database" className={sideLinkClass}>
          Card Database
        </Link>
      </BackRow>
      <PokemonSetHeader expansionId={expansionId} set={setQuery.data?.set} />
      <SetCards
        setId={expansionId}
        definition={POKEMON_SET}
        rows={cards}
        error={list.error}
        onRetry={() => Promise.all([list.refetch(), setQuery.refetch()])}
        drawTile={(card) => <PokemonCardTile card={card} rates={firstPage?.fx} />}
        below={({ shown }) => (
          <RestOfSet list={list} progress={`${cards?.length}/${firstPage?.total}`} shown={shown.length} />
        )}
      />
    </>
  )
}

/** Loads the other pages in the background, until one fails: filters and sorts need the whole set. */
function useWholeList({ hasNextPage, isFetching, isError, fetchNextPage, data }: UseInfiniteQueryResult) {
  useEffect(() => {
    if (!data || !hasNextPage || isFetching || isError) return
    const timer = setTimeout(() => fetchNextPage({ cancelRefetch: false }), 250)
    return () => clearTimeout(timer)
  }, [data, hasNextPage, isFetching, isError, fetchNextPage])
}

function RestOfSet({
  list,
  progress,
  shown,
}: {
  list: UseInfiniteQueryResult
  progress: string
  shown: number
}) {
  const loadMore = () => (list.hasNextPage ? list.fetchNextPage({ cancelRefetch: false }) : list.refetch())
  return (
    <>
      {list.isError && <RetryNotice onRetry={loadMore}>Some additional cards failed to load.</RetryNotice>}
      {list.hasNextPage ? (
        <LoadMore
          auto={!list.isError}
          loading={list.isFetchingNextPage}
          onLoadMore={loadMore}
          busyLabel={`Loading more cards… (${progress})`}
        >
          Load more ({progress})
        </LoadMore>
      ) : (
        shown > 0 && <ListEnd>All {shown} cards loaded</ListEnd>
      )}
    </>
  )
}

function PokemonSetHeader({
  expansionId,
  set,
}: {
  expansionId: string
  set: PokemonSetDetail | null | undefined
}) {
  const { title, original } = pokemonNames(set?.name ?? null, set?.name_en ?? null, expansionId)
  return (
    <SetHeader
      title={title}
      subtitle={original}
      facts={joinFacts(set?.series, displayLang(set?.language), set?.release_date)}
      logo={set?.logo_url}
      logoAlt={`${title} logo`}
      gameName="Pokémon TCG"
      note={EXTERNAL_REFERENCES}
    >
      {set && (
        <FactBadges
          facts={[
            `${set.synced_card_count}${set.card_count ? ` / ${set.card_count}` : ''} cards`,
            set.cards_with_prices > 0 && `${set.cards_with_prices} priced`,
          ]}
        >
          <SetStatus set={set} />
        </FactBadges>
      )}
    </SetHeader>
  )
}
