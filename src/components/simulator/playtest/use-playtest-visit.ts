import { useEffect, useState } from 'react'
import { useAuth } from '@/lib/accounts/auth/auth-context'
import { useIsMobile } from '@/lib/base/use-is-mobile'
import { useOrientation } from '@/lib/base/use-orientation'
import { browserServices } from '@/lib/simulator/playtest/browser-services'
import type { Layout } from '@/lib/simulator/playtest/state'
import { createPlaytest } from '@/lib/simulator/playtest/store'
import { useGlobalCardLongPress } from './cards/use-global-card-long-press'

/** Creates the store for this visit of the page, and tells it who plays and in which layout. */
export function usePlaytestVisit() {
  const [playtest] = useState(() => createPlaytest(browserServices()))
  const { dispatch, open } = playtest
  const { isAdmin, loading } = useAuth()
  const orientation = useOrientation()
  const layout: Layout = useIsMobile() ? orientation : 'desktop'

  useEffect(() => open(), [open])
  useEffect(() => dispatch({ type: 'enterLayout', layout }), [dispatch, layout])
  useEffect(() => {
    if (!loading) dispatch({ type: 'setRoles', isAdmin })
  }, [dispatch, loading, isAdmin])
  useGlobalCardLongPress((cardDetailUid) => dispatch({ type: 'setView', cardDetailUid }))

  return { playtest, layout }
}
