import { FrameIcon, RotateCcwIcon, SparklesIcon } from 'lucide-react'
import { Badge } from '@/components/ui/badge'
import { Button } from '@/components/ui/button'
import { Notice } from '@/components/ui/notice'
import { Panel } from '@/components/ui/panel'
import { pluralize } from '@/lib/base/pluralize'
import type { PregradeAnalysis } from '@/lib/collector/pregrade/analysis/analysis'
import { listNextSteps } from '@/lib/collector/pregrade/analysis/findings'
import { ADVANCED_SLOTS, CARD_SIDES, type Closeups, type PerSide } from '@/lib/collector/pregrade/card-sides'
import { AdvancedThumb } from '../PhotoSlots'
import { AnnotatedImage } from './AnnotatedImage'
import { AnnotationsNote } from './AnnotationMarker'
import { ConcernsList, NextSteps, RatingRows, ResultBlock, ResultDisclaimer } from './ResultLists'
import { riskHeadline } from './tones'

type PhotosProps = {
  analysis: PregradeAnalysis
  /** The photos that the user chose, not the crops that were analysed. */
  previews: PerSide<string | null>
  advancedFiles: Closeups<File>
}

type AnalysisPanelProps = PhotosProps & { onReset: () => void; onReEditBorders: () => void }

export function AnalysisPanel({
  analysis,
  previews,
  advancedFiles,
  onReset,
  onReEditBorders,
}: AnalysisPanelProps) {
  const headline = riskHeadline(analysis.overallRisk)
  const { ok, reason } = analysis.cardDetection
  return (
    <Panel className="grid grid-cols-1 gap-5">
      <header className="flex flex-wrap items-start justify-between gap-3">
        <div>
          <h2>AI Pre-Grade Result</h2>
          <Badge tone={headline.tone} className="mt-2 px-3 py-1 text-md">
            <SparklesIcon aria-hidden />
            {headline.label}
          </Badge>
          <p className="mt-1 text-ink-soft text-sm">{analysis.overallRisk}</p>
        </div>
        <div className="flex flex-wrap gap-2">
          <Button size="sm" onClick={onReEditBorders}>
            <FrameIcon aria-hidden />
            Re-edit borders
          </Button>
          <Button size="sm" variant="ghost" onClick={onReset}>
            <RotateCcwIcon aria-hidden />
            New scan
          </Button>
        </div>
      </header>
      {!ok && <DetectionFailure reason={reason} />}
      {(previews.front || previews.back) && (
        <Photos analysis={analysis} previews={previews} advancedFiles={advancedFiles} />
      )}
      <ResultBlock title="Summary">
        <p className="text-ink-soft text-md">
          {headline.sub} {analysis.summary}
        </p>
      </ResultBlock>
      {ok && analysis.needsBetterPhotos && (
        <Notice tone="warn">
          <p className="font-semibold">Photo quality limited this read.</p>
          <p>We didn't deduct a scan — retake the photos and try again for a full analysis.</p>
        </Notice>
      )}
      {analysis.processingWarnings.length > 0 && <Warnings warnings={analysis.processingWarnings} />}
      <ResultBlock title="Category breakdown">
        <RatingRows analysis={analysis} />
      </ResultBlock>
      <ConcernsList annotations={analysis.annotations} issues={analysis.issues} />
      <NextSteps steps={listNextSteps(analysis)} />
      <ResultDisclaimer />
    </Panel>
  )
}

function Photos({ analysis, previews, advancedFiles }: PhotosProps) {
  const markerCount = analysis.annotations.length
  const closeups = ADVANCED_SLOTS.flatMap((slot) => {
    const file = advancedFiles[slot.key]
    return file ? [{ slot, file }] : []
  })
  return (
    <>
      <ResultBlock title="Photos analyzed" aside={markerCount > 0 && pluralize(markerCount, 'AI marker')}>
        <div className="mb-2 grid grid-cols-2 gap-2.5">
          {CARD_SIDES.map(
            (side) =>
              previews[side] && (
                <AnnotatedImage key={side} src={previews[side]} side={side} analysis={analysis} />
              ),
          )}
        </div>
        {markerCount > 0 && <AnnotationsNote />}
      </ResultBlock>
      {closeups.length > 0 && (
        <ResultBlock title={`Corner closeups · ${closeups.length}`}>
          <div className="grid grid-cols-4 gap-2 sm:grid-cols-8">
            {closeups.map(({ slot, file }) => (
              <AdvancedThumb key={slot.key} slot={slot} file={file} />
            ))}
          </div>
        </ResultBlock>
      )}
    </>
  )
}

const DetectionFailure = ({ reason }: { reason: string | null }) => (
  <Notice tone="bad">
    <p className="font-semibold">Card not properly detected</p>
    <p>{reason || "We couldn't reliably isolate a single trading card in these photos."}</p>
    <p className="mt-1">
      Grading analysis was skipped. Retake on a plain background, fill the frame with one full card, avoid
      glare, and keep the camera straight. No scan was deducted.
    </p>
  </Notice>
)

const Warnings = ({ warnings }: { warnings: string[] }) => (
  <Notice tone="warn">
    <p className="font-semibold">Some advanced analysis features were unavailable.</p>
    <ul className="list-disc pl-4">
      {warnings.map((warning) => (
        <li key={warning}>{warning}</li>
      ))}
    </ul>
  </Notice>
)
