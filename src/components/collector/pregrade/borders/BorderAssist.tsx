/*
 * Shows one card photo with four draggable lines for the chosen layer, plus live centering
 * figures. The lines belong to the parent: drags, arrow keys and the reset each send a complete
 * new set through onChange, and the result comes back as guides. Only the layer, the fine mode and
 * the view live here or in the gesture hook. Read-only mode removes the toolbar and hint and
 * switches off pointer input and the handles.
 */
import { useState } from 'react'
import { Badge } from '@/components/ui/badge'
import { cn } from '@/lib/base/cn'
import { useIsMobile } from '@/lib/base/use-is-mobile'
import { computeCentering, EDGES, type PhotoGuides } from '@/lib/collector/pregrade/borders/centering'
import {
  isEdited,
  isModified,
  type Layer,
  placeGuide,
  updateGuide,
} from '@/lib/collector/pregrade/borders/snapping'
import { CentreLines, GuideRects, PhotoFrame } from '../PhotoFrame'
import { BorderToolbar } from './BorderToolbar'
import { GuideHandle } from './GuideHandle'
import { useBorderGestures } from './use-border-gestures'

/**
 * Share of the movement that a line follows in fine mode: a drag across 10% of the photo moves it
 * by 3%. Arrow key steps shrink by the same factor.
 */
const FINE_SENSITIVITY = 0.3

type BorderAssistProps = {
  imageSrc: string
  guides: PhotoGuides
  /** The lines that the AI drew. Lines dragged near them snap to them, and count as edited if they differ. */
  aiGuides: PhotoGuides | null
  /**
   * Receives the whole set of lines for both layers, not just the one that moved.
   */
  onChange: (guides: PhotoGuides) => void
  readOnly: boolean
  lowConfidence: boolean
}

/** A photo with draggable lines for the card's edge and its printed frame. */
export function BorderAssist({
  imageSrc,
  guides,
  aiGuides,
  onChange,
  readOnly,
  lowConfidence,
}: BorderAssistProps) {
  const [layer, setLayer] = useState<Layer>('outer')
  const [isFine, setFine] = useState(false)
  const sensitivity = isFine ? FINE_SENSITIVITY : 1
  // With low confidence the drag gets null in place of the AI lines, so there is nothing for it to
  // snap to. The figures and the edit marks below still compare with the real AI lines.
  const { view, changeView, draggedEdge, startDrag, viewportProps } = useBorderGestures(
    sensitivity,
    (handle, value) => onChange(updateGuide(guides, handle, value, lowConfidence ? null : aiGuides)),
  )
  const { lr, tb } = computeCentering(guides)
  // Drives both the reset button and the "edited" note, so the two agree.
  const hasEdits = isEdited(guides, aiGuides)

  return (
    <div className={cn('grid grid-cols-1 gap-2', readOnly && 'pointer-events-none')}>
      {!readOnly && (
        <BorderToolbar
          layer={layer}
          onLayerChange={setLayer}
          onViewChange={changeView}
          isFine={isFine}
          onFineChange={setFine}
          isEdited={hasEdits}
          onResetToAi={aiGuides ? () => onChange(aiGuides) : undefined}
        />
      )}
      {!readOnly && (lowConfidence || isFine) && (
        <p className="text-warn text-xs">
          {lowConfidence
            ? 'Low AI border confidence — please refine manually before confirming.'
            : 'Fine adjust on — drag distance is reduced for sub-pixel precision.'}
        </p>
      )}
      {/* The figures get a strip of their own: on the photo they would hide the top handle. */}
      <div className="relative rounded-sm bg-black pt-7">
        <PhotoFrame
          src={imageSrc}
          alt="Card"
          view={view}
          className={cn('touch-none', readOnly && 'opacity-80')}
          {...viewportProps}
        >
          <GuideRects guides={guides} edited={layer} />
          <CentreLines className="bg-white/15" />
          {EDGES.map((edge) => {
            // Handles exist only for the selected layer, so switching the layer gives the same
            // four buttons new targets.
            const handle = { layer, edge }
            // A drag keeps this value as its fixed starting point, while a nudge adds to the
            // current one. Nudges go through placeGuide, which is given no AI lines, so a small
            // key step is not matched against them.
            const value = guides[layer][edge]
            return (
              <GuideHandle
                key={edge}
                handle={handle}
                value={value}
                zoom={view.zoom}
                isModified={isModified(guides, aiGuides, handle)}
                isDragged={edge === draggedEdge}
                disabled={readOnly}
                onPress={(event) => startDrag(event, handle, value)}
                onNudge={(distance) => onChange(placeGuide(guides, handle, value + distance * sensitivity))}
              />
            )
          })}
        </PhotoFrame>
        <Badge
          variant="overlay"
          tone={lowConfidence ? 'warn' : 'neutral'}
          className="pointer-events-none absolute top-1 left-0.5 tabular-nums"
        >
          L/R {lr.left}/{lr.right} · T/B {tb.top}/{tb.bottom}
          {hasEdits && <span className="text-gold-light"> · edited</span>}
          {view.zoom > 1 && <span> · {view.zoom.toFixed(1)}×</span>}
        </Badge>
      </div>
      {!readOnly && <Hint layer={layer} />}
    </div>
  )
}

/**
 * The closing words follow the layer, because the same handles move the card's edge or the printed
 * frame depending on the toolbar.
 */
function Hint({ layer }: { layer: Layer }) {
  const isMobile = useIsMobile()
  return (
    <p className="text-ink-faint text-xs">
      {isMobile
        ? 'Pinch to zoom · drag to pan · drag handles to align '
        : 'Scroll-wheel + Ctrl to zoom · drag handles to align '}
      {layer === 'outer' ? 'physical card edges' : 'printed artwork border'}.
    </p>
  )
}
