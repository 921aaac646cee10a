/*
 * Shows the One Piece hub with two tabs, one to browse sets and one to search cards by code. The
 * sets tab reads the language from the URL and mounts the Japanese or the English list, which
 * loads its sets once and filters them in the browser. The search tab takes its text from the URL
 * and mounts the results, and with them the query, only after a set prefix has been read from that
 * text. The lists pass their query and the count of rows left to HubList, with the skeleton and
 * the empty message to go with them.
 */
import { useQuery } from '@tanstack/react-query'
import { getRouteApi, linkOptions } from '@tanstack/react-router'
import { ShipIcon } from 'lucide-react'
import { useState } from 'react'
import { FactBadges } from '@/components/catalogue/card-database/facts'
import { HubControls, HubFrame, HubTabs } from '@/components/catalogue/card-database/HubFrame'
import { HubHint, HubList } from '@/components/catalogue/card-database/HubList'
import { FROM_YUYUTEI } from '@/components/catalogue/card-database/PriceNote'
import { SetGrid, SetTile } from '@/components/catalogue/card-database/SetTile'
import { TileGrid } from '@/components/catalogue/card-database/TileGrid'
import { CardGridSkeleton } from '@/components/catalogue/cards/CardGridSkeleton'
import { SetGridSkeleton } from '@/components/catalogue/cards/SetGridSkeleton'
import { SearchInput } from '@/components/ui/search-input'
import { useDebouncedValue } from '@/lib/base/use-debounced-value'
import { idsByRelease, useNewestSetsWarmUp } from '@/lib/catalogue/card-database/use-newest-sets-warm-up'
import { useUrlTextBox } from '@/lib/catalogue/card-database/use-url-search'
import { containsCardWords } from '@/lib/catalogue/cards/card-search'
import { useYenRate } from '@/lib/catalogue/exchange-rates/rate-queries'
import { dozadSearchQuery, dozadSetsQuery, opEnSetsQuery } from '@/lib/catalogue/one-piece/one-piece-queries'
import {
  listJapaneseSets,
  normalizeSetCode,
  readSetPrefix,
  setCategoryLabel,
  setDisplay,
  setMatchesQuery,
} from '@/lib/catalogue/one-piece/set-codes'
import { DozadTile } from './DozadTile'
import { OnePieceLanguageSelect } from './OnePieceLanguageSelect'

const route = getRouteApi('/one-piece-db/')

export function OnePieceDbPage() {
  return (
    <HubFrame
      title="One Piece Card Database"
      icon={ShipIcon}
      badges={['ONE PIECE', 'YUYUTEI MARKET CATALOG', 'BANDAI METADATA']}
      intro={<>Browse One Piece sets and search cards. {FROM_YUYUTEI}</>}
    >
      <HubTabs sets={<SetsTab />} search={<SearchTab />} />
    </HubFrame>
  )
}

function SetsTab() {
  // This default must agree with OnePieceLanguageSelect, which clears lang from the URL when
  // Japanese is picked.
  const { lang = 'JP' } = route.useSearch()
  // The typed text lives here, above both lists, so swapping one list for the other doesn't clear
  // the box.
  const [typed, setTyped] = useState('')
  // The box follows typed at once, while the lists get the trimmed text after a 200 ms debounce,
  // so they aren't filtered anew at every keystroke. Trimming first means that a trailing space
  // doesn't change the filter.
  const filter = useDebouncedValue(typed.trim(), 200)
  return (
    <>
      <HubControls>
        <SearchInput
          value={typed}
          onValueChange={setTyped}
          aria-label="Search sets"
          placeholder="Search sets by code or name e.g. OP-01, Romance Dawn"
        />
        <OnePieceLanguageSelect value={lang} />
      </HubControls>
      {lang === 'JP' ? <JapaneseSetsList filter={filter} /> : <EnglishSetsList filter={filter} />}
    </>
  )
}

function JapaneseSetsList({ filter }: { filter: string }) {
  const query = useQuery(dozadSetsQuery())
  // Until the sets arrive, data is undefined and the empty array stands in, so the filter, the
  // count and the warm-up below can run on every render.
  const sets = listJapaneseSets(query.data ?? []).filter((set) =>
    setMatchesQuery(set.set_code, set.set_name, filter),
  )
  // The warm-up takes set codes in the reverse of the order shown. Since map has already made a
  // new array, reversing it in place leaves the order of sets on the page alone.
  useNewestSetsWarmUp('dozad-jp', sets.map((set) => set.set_code).reverse())
  // Tile keys and names use the normalized code, while the link carries the code as stored, so the
  // set page receives the stored form.
  return (
    <HubList
      name="OnePieceSets"
      routeName="/one-piece-db:sets"
      query={query}
      count={sets.length}
      skeleton={<SetGridSkeleton label="Loading One Piece sets…" />}
      empty="No sets match your filter."
    >
      <SetGrid>
        {sets.map(({ set_code: setCode, set_name }) => (
          <SetTile
            key={normalizeSetCode(setCode)}
            link={linkOptions({ to: '/one-piece-db/sets/$setCode', params: { setCode } })}
            banner={setDisplay(setCode, set_name).title}
            name={normalizeSetCode(setCode)}
          >
            {setCategoryLabel(setCode)}
          </SetTile>
        ))}
      </SetGrid>
    </HubList>
  )
}

function EnglishSetsList({ filter }: { filter: string }) {
  const query = useQuery(opEnSetsQuery())
  // A string pattern makes replace drop just the first zero, so OP05 is also offered to the search
  // as OP5. Name and code are further candidates for the same filter text.
  const sets = (query.data ?? []).filter(({ expansion_id: id, name, code }) =>
    // Many people write OP5 for OP05.
    containsCardWords([id, id.replace('0', ''), name, code], filter),
  )
  // The ids come from the whole response and not from the filtered sets, so typing in the box
  // doesn't change what is warmed up.
  useNewestSetsWarmUp('dozad-en', idsByRelease(query.data))
  // A set without a name shows its expansion id in the banner and in the logo's alternative text.
  return (
    <HubList
      name="OnePieceEnglishSets"
      routeName="/one-piece-db:sets"
      query={query}
      count={sets.length}
      skeleton={<SetGridSkeleton label="Loading English sets…" />}
      empty="No English One Piece sets are synced yet."
      emptyHint="Check back soon — Japanese (Yuyutei) data is available today."
    >
      <SetGrid>
        {sets.map(({ expansion_id: expansionId, name, logo, card_count }) => (
          <SetTile
            key={expansionId}
            link={linkOptions({ to: '/one-piece-db/en/$expansionId', params: { expansionId } })}
            logo={logo}
            logoAlt={name ?? expansionId}
            banner={name ?? expansionId}
            name={expansionId}
          >
            <FactBadges facts={['EN']}>{card_count} cards</FactBadges>
          </SetTile>
        ))}
      </SetGrid>
    </HubList>
  )
}

function SearchTab() {
  // The text comes from the searchQ parameter, so a search can be linked to or reloaded. The box
  // holds the matching props for the input.
  const { text, box } = useUrlTextBox('searchQ')
  const rate = useYenRate()
  // The prefix acts as the gate for searching: as long as it is empty or missing, the hint is
  // shown and no request is made.
  const setPrefix = readSetPrefix(text)
  // The hint depends on how much was typed. A single letter still gets the examples, while a
  // longer text that yields no prefix, such as a card's name, is told how a code must start.
  const hint =
    text.length < 2
      ? 'Type a card code (set + number) to search. Example: OP13-118, EB02-001.'
      : 'Start with a set prefix (OP, EB, ST, PRB) followed by digits.'
  return (
    <>
      <HubControls>
        <SearchInput
          {...box}
          maxLength={80}
          aria-label="Search cards"
          placeholder="Search by code (OP13-118, EB02-001)…"
        />
      </HubControls>
      {setPrefix ? (
        <CodeSearchResults setPrefix={setPrefix} text={text} rate={rate} />
      ) : (
        <HubHint title={hint} />
      )}
    </>
  )
}

function CodeSearchResults({ setPrefix, text, rate }: { setPrefix: string; text: string; rate: number }) {
  // This hook can't be called conditionally, which is why the results are a component of their own
  // that the search tab mounts only when there is a prefix.
  const query = useQuery(dozadSearchQuery(setPrefix, text))
  // The response wraps the cards in an object, so both a missing response and a missing list end
  // up as no rows.
  const cards = query.data?.cards ?? []
  return (
    <HubList
      name="OnePieceSearch"
      routeName="/one-piece-db:search"
      query={query}
      count={cards.length}
      skeleton={<CardGridSkeleton />}
      empty={`No cards match “${text}”.`}
    >
      <TileGrid rows={cards} keyOf={(card) => card.id}>
        {(card) => <DozadTile card={card} rate={rate} />}
      </TileGrid>
    </HubList>
  )
}
