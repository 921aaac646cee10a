import { createContext, useContext } from 'react'
import { useStore } from 'zustand'
import { useShallow } from 'zustand/react/shallow'
import { ownValue } from '@/lib/base/own-keys'
import type { CardLookup } from '@/lib/one-piece-cards'
import type { Layout, PlaytestState } from '@/lib/simulator/playtest/state'
import type { Dispatch, Playtest } from '@/lib/simulator/playtest/store'

export const PlaytestContext = createContext<Playtest | null>(null)
export const LayoutContext = createContext<Layout>('desktop')

function useVisit(): Playtest {
  const playtest = useContext(PlaytestContext)
  if (!playtest) throw new Error('The practice board must be drawn inside PlaytestContext')
  return playtest
}

/**
 * Selects a part of the state. Results are compared one level deep, so a selector may return a new object or
 * array, but none with new ones inside.
 */
export function usePlaytest<Slice>(selector: (state: PlaytestState) => Slice): Slice {
  return useStore(useVisit().store, useShallow(selector))
}

export const useDispatch = (): Dispatch => useVisit().dispatch

export const useLayout = () => useContext(LayoutContext)

export function useLookup(name: string | undefined): CardLookup | undefined {
  return usePlaytest(({ lookups }) => (name === undefined ? undefined : ownValue(lookups, name)))
}
