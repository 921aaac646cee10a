/*
 * Provides the playtest and the layout of a visit to everything below, then draws one screen with
 * the overlays on top. Screen and Overlays are separate components because a component cannot read
 * a context that it provides itself.
 */
import { useEffect } from 'react'
import { isAdminMode, isHubMatch } from '@/lib/simulator/playtest/selectors'
import { FullBoard } from './FullBoard'
import { Overlays } from './Overlays'
import { MobileLandscapeGuard } from './phone/MobileLandscapeGuard'
import { MobileLandscapeTestScreen } from './phone/MobileLandscapeTestScreen'
import { LayoutContext, PlaytestContext, useLayout, usePlaytest } from './playtest-context'
import { usePlaytestVisit } from './use-playtest-visit'
import './playtest.css'

export function PlaytestPage() {
  const { playtest, layout } = usePlaytestVisit()
  return (
    <PlaytestContext value={playtest}>
      <LayoutContext value={layout}>
        <Screen />
        <Overlays />
      </LayoutContext>
    </PlaytestContext>
  )
}

function Screen() {
  const layout = useLayout()
  // The pairing joins deck name and leader uid of all boards into one string, which compares by
  // value and so changes only when one of these does.
  const { beginnerMode, adminMode, isFromHub, isPastHub, playsUpright, pairing } = usePlaytest((state) => ({
    beginnerMode: state.preferences.beginnerMode,
    playsUpright: state.preferences.playsUpright,
    adminMode: isAdminMode(state),
    isFromHub: isHubMatch(state),
    isPastHub: state.matchInfo !== null && !state.view.hubOpen,
    pairing: Object.values(state.boards)
      .map(({ deckName, leader }) => `${deckName} ${leader?.uid}`)
      .join(),
  }))
  // Marks the body while a match runs on a phone layout with the hub closed. FullBoard's launcher
  // uses the mark to sit lower in portrait.
  useFullscreenMarker(layout !== 'desktop' && isPastHub)
  const isOnBoard = layout === 'desktop' || (layout === 'portrait' && playsUpright)
  // Null stands for the full board. A hub match in portrait gives 'portrait' unless playsUpright
  // is set, one in landscape gives 'landscape', and matches from elsewhere give null.
  const matchScreen = isFromHub && !isOnBoard ? layout : null
  // A false data attribute would be written out as "false" and still match a selector for its
  // presence; undefined leaves it out.
  return (
    <div
      data-pt-mode={beginnerMode ? 'beginner' : 'advanced'}
      data-pt-admin={adminMode || undefined}
      data-takes-every-press
    >
      {!matchScreen && <FullBoard />}
      {matchScreen === 'portrait' && <MobileLandscapeGuard />}
      {/* The key clears the selected card when other decks are loaded */}
      {matchScreen === 'landscape' && <MobileLandscapeTestScreen key={pairing} />}
    </div>
  )
}

function useFullscreenMarker(isOn: boolean) {
  useEffect(() => {
    if (!isOn) return
    document.body.setAttribute('data-pt-mobile-fullscreen', '1')
    // The body outlives this page, so the mark has to go on unmount as well as when isOn turns
    // false.
    return () => document.body.removeAttribute('data-pt-mobile-fullscreen')
  }, [isOn])
}
