import { useMemo } from 'react'
import { toast } from '@/lib/base/toast'
import { parseDeckList } from '@/lib/deck-parser'
import { copyDeckList } from '../deck-actions'
import type { LocalDeck } from '../store/local-deck'
import { mergeAutoTags } from './auto-tags'
import { toggleTag } from './card-tags'
import { ACTIVE_TCGS, TCG_LABEL } from './games'
import type { TcgId } from './hand-evaluation'
import { cardsToShuffle, withKnownCards } from './list-checks'
import { recordAutoTest } from './testing-history'
import { useDealtHands } from './use-dealt-hands'
import { useListResolution } from './use-list-resolution'
import { useTesterInput } from './use-tester-input'

/** Combines the tester's three parts: the input, the lookup of its cards, and the hands dealt from them. */
export function useHandTester() {
  const { input, change, changeTags, loadDeck, loadedDeck, ...store } = useTesterInput()
  const { deckList, tcg, tags } = input
  const parsed = useMemo(() => parseDeckList(deckList), [deckList])
  const resolution = useListResolution(tcg, parsed, ({ lookups, dbStatus }) => {
    changeTags((current) => mergeAutoTags(current, lookups))
    // Dealing doesn't wait for the lookup, so a pasted list's Leader may already have been dealt.
    hands.keepCards((dealt) => cardsToShuffle(tcg, dealt, lookups))
    if (dbStatus !== 'unavailable') hands.judgeEarlyHands((deck) => withKnownCards(deck, lookups))
  })
  // A deck from the builder names its Leader, so that card can be left out even before the lookup.
  const cards = cardsToShuffle(tcg, parsed.cards, resolution.lookups, loadedDeck?.leader?.cardCode)
  const hands = useDealtHands({ cards, tcg, tags }, resolution.areCardsKnown, (result) =>
    recordAutoTest(result, input, loadedDeck?.id),
  )

  return {
    ...input,
    ...store,
    parsed,
    resolution,
    hands,
    commitSave: (name: string) => store.commitSave(name, resolution.lookups),
    setDeckList: (text: string) => change({ deckList: text }),
    toggleTag: (name: string, tag: string) => changeTags((current) => toggleTag(current, name, tag)),
    selectTcg(game: TcgId) {
      if (ACTIVE_TCGS.includes(game)) return change({ tcg: game })
      toast.message(`${TCG_LABEL[game]} support is coming soon`, {
        description: 'Database-powered intelligence for this TCG is on the roadmap.',
      })
    },
    loadDeck(deck: LocalDeck) {
      loadDeck(deck)
      hands.reshuffle()
      // Loading an unchanged list triggers no new lookup, and a deck from the builder has no tags yet, so
      // this adds them.
      if (deck.list === deckList && deck.tcg === 'onepiece') {
        changeTags((current) => mergeAutoTags(current, resolution.lookups))
      }
    },
    clearDeck() {
      change({ deckList: '', tags: {} })
      hands.reshuffle()
      resolution.reset()
    },
    copyList() {
      if (deckList.trim()) void copyDeckList(deckList, 'Copy failed.')
      else toast.error('Nothing to copy.')
    },
  }
}

export type HandTester = ReturnType<typeof useHandTester>
