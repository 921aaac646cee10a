/*
 * Offers the border editor's controls: the layer to edit, the zoom, the fine mode and the way back
 * to the AI's lines. It keeps no state of its own. Each button reports the wanted change to the
 * parent, and the props that come back decide which buttons look pressed or are disabled.
 */
import {
  CrosshairIcon,
  FrameIcon,
  ShrinkIcon,
  SlidersHorizontalIcon,
  Undo2Icon,
  ZoomInIcon,
  ZoomOutIcon,
} from 'lucide-react'
import { Button } from '@/components/ui/button'
import { Chip } from '@/components/ui/chip'
import { IconButton } from '@/components/ui/icon-button'
import { cn } from '@/lib/base/cn'
import { RESTING_VIEW, stepZoom, type View } from '@/lib/collector/pregrade/borders/gestures'
import type { Layer } from '@/lib/collector/pregrade/borders/snapping'

/**
 * Added to the zoom by one button and subtracted by the other, so two clicks change it by 1 as
 * long as stepZoom doesn't limit it.
 */
const ZOOM_STEP = 0.5

type BorderToolbarProps = {
  layer: Layer
  onLayerChange: (layer: Layer) => void
  /**
   * Takes a function from the old view to the new one, not a finished view. The gesture hook
   * applies it to its latest view, so quick clicks build on each other even before a render.
   * Resetting ignores the old view and returns the resting one.
   */
  onViewChange: (change: (view: View) => View) => void
  isFine: boolean
  onFineChange: (isFine: boolean) => void
  /**
   * While false, the reset button stays visible but disabled, since the lines already match the
   * AI's.
   */
  isEdited: boolean
  /** Omitted if the AI drew no lines. */
  onResetToAi?: () => void
}

/**
 * Both chips and the fine toggle are controlled. The toggle sends the opposite of isFine, and
 * aria-pressed tells screen readers its state, because its label stays the same in both modes.
 */
export function BorderToolbar({
  layer,
  onLayerChange,
  onViewChange,
  isFine,
  onFineChange,
  isEdited,
  onResetToAi,
}: BorderToolbarProps) {
  return (
    <div className="flex flex-wrap items-center justify-between gap-x-2 gap-y-1">
      <div className="flex gap-2">
        <Chip
          selected={layer === 'outer'}
          className={cn(layer === 'outer' && 'border-card-edge/55 bg-card-edge/14 text-card-edge')}
          onClick={() => onLayerChange('outer')}
        >
          <FrameIcon aria-hidden />
          Outer
        </Chip>
        <Chip selected={layer === 'inner'} onClick={() => onLayerChange('inner')}>
          <CrosshairIcon aria-hidden />
          Inner
        </Chip>
      </div>
      <div className="flex grow flex-wrap items-center">
        <IconButton label="Zoom in" onClick={() => onViewChange((view) => stepZoom(view, ZOOM_STEP))}>
          <ZoomInIcon />
        </IconButton>
        <IconButton label="Zoom out" onClick={() => onViewChange((view) => stepZoom(view, -ZOOM_STEP))}>
          <ZoomOutIcon />
        </IconButton>
        <IconButton label="Reset zoom" onClick={() => onViewChange(() => RESTING_VIEW)}>
          <ShrinkIcon />
        </IconButton>
        <IconButton
          label="Toggle fine adjust"
          title={isFine ? 'Fine adjust ON (slower, precise)' : 'Fine adjust OFF'}
          aria-pressed={isFine}
          className={cn(isFine && 'bg-warn/15 text-warn')}
          onClick={() => onFineChange(!isFine)}
        >
          <SlidersHorizontalIcon />
        </IconButton>
        {onResetToAi && (
          <Button
            size="sm"
            variant={isEdited ? 'ghost' : 'quiet'}
            title="Revert all manual adjustments to the AI baseline"
            disabled={!isEdited}
            className="ml-auto gap-1 px-2"
            onClick={onResetToAi}
          >
            <Undo2Icon aria-hidden />
            Reset to AI
          </Button>
        )}
      </div>
    </div>
  )
}
