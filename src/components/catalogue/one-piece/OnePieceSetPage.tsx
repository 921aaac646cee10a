/*
 * Shows the cards of one Japanese set with peso prices, or leads on to the same set in English.
 * The URL's lang decides which: for Japanese the page loads the set's cards and draws them as
 * tiles, and for English it hands SetCards a redirect component to show instead. That component
 * looks the set code up in the list of English sets and then navigates, or offers a way back to
 * Japanese.
 */
import { useQuery } from '@tanstack/react-query'
import { getRouteApi, useNavigate } from '@tanstack/react-router'
import { useEffect } from 'react'
import { BackRow, BackToParent } from '@/components/catalogue/card-database/BackRow'
import { FactBadges } from '@/components/catalogue/card-database/facts'
import { ListEnd } from '@/components/catalogue/card-database/HubList'
import { FROM_YUYUTEI } from '@/components/catalogue/card-database/PriceNote'
import { SetCards } from '@/components/catalogue/card-database/SetCards'
import { SetHeader } from '@/components/catalogue/card-database/SetHeader'
import { Button } from '@/components/ui/button'
import { EmptyState } from '@/components/ui/empty-state'
import { QueryError } from '@/components/ui/query-error'
import { useUrlSearch } from '@/lib/catalogue/card-database/use-url-search'
import { useYenRate } from '@/lib/catalogue/exchange-rates/rate-queries'
import { DOZAD_SET } from '@/lib/catalogue/one-piece/dozad-set'
import { dozadSetCardsQuery, opEnSetsQuery } from '@/lib/catalogue/one-piece/one-piece-queries'
import { normalizeSetCode, setDisplay } from '@/lib/catalogue/one-piece/set-codes'
import { DozadTile } from './DozadTile'
import { OnePieceLanguageSelect } from './OnePieceLanguageSelect'

const route = getRouteApi('/one-piece-db/sets/$setCode')

export function OnePieceSetPage() {
  const { setCode } = route.useParams()
  const { lang = 'JP' } = route.useSearch()
  // In English the query is switched off, since the page is about to be left and the Japanese
  // cards would be fetched for nothing.
  const { data, error, refetch } = useQuery({ ...dozadSetCardsQuery(setCode), enabled: lang === 'JP' })
  const rate = useYenRate()

  // Until data arrives, the count is undefined and the badges get just the language to show. The
  // set's title is worked out from its code alone, with null passed for the name.
  return (
    <>
      <BackRow>
        <BackToParent to="/one-piece-db?lang=JP&tab=sets">Sets</BackToParent>
        <OnePieceLanguageSelect value={lang} />
      </BackRow>
      <SetHeader {...setDisplay(setCode, null)} note={FROM_YUYUTEI}>
        <FactBadges facts={[data && `${data.total} cards`, 'JP']} />
      </SetHeader>
      <SetCards
        setId={setCode}
        definition={DOZAD_SET}
        rows={data?.cards}
        error={error}
        onRetry={refetch}
        firstChip={{ key: 'lang', label: lang }}
        instead={lang === 'EN' ? <EnglishSetRedirect setCode={setCode} /> : undefined}
        drawTile={(card) => <DozadTile card={card} rate={rate} />}
      />
    </>
  )
}

/** Redirects to the English set. It replaces this history entry, so that Back doesn't redirect again. */
function EnglishSetRedirect({ setCode }: { setCode: string }) {
  const { data: sets, isPending, isError, refetch } = useQuery(opEnSetsQuery())
  const { change } = useUrlSearch()
  const navigate = useNavigate()
  // Both sides are normalized, so two spellings of one set code still match. Each English set is
  // compared by its expansion id and by its code.
  const isThisSet = (code: string | null) => normalizeSetCode(code) === normalizeSetCode(setCode)
  const expansionId = sets?.find((set) => isThisSet(set.expansion_id) || isThisSet(set.code))?.expansion_id
  // Navigation is a side effect, so it waits for the effect and doesn't run during render. The
  // dependency is the id string, so a refetch that finds the same set doesn't navigate again.
  useEffect(() => {
    if (expansionId) navigate({ to: '/one-piece-db/en/$expansionId', params: { expansionId }, replace: true })
  }, [expansionId, navigate])

  if (isPending) return <ListEnd>Looking up English set…</ListEnd>
  // This check comes before the error check on purpose: after a failed refetch the query can still
  // hold the earlier list, and a set found there is enough to go on.
  if (expansionId) return <ListEnd>Opening English set…</ListEnd>
  if (isError) return <QueryError onRetry={refetch} />
  // Reached when the list has loaded but holds no matching set. The button clears lang, which
  // turns the Japanese query back on.
  return (
    <EmptyState
      title="English data is not synced for this set yet."
      action={<Button onClick={() => change({ lang: undefined })}>Switch to Japanese</Button>}
    >
      Japanese (Yuyutei) data is available today.
    </EmptyState>
  )
}
