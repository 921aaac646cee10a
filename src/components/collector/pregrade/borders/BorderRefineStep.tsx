/*
 * Lets the user adjust and confirm the borders of each side of the card before the analysis. The
 * workflow state arrives in pregrade, and each side's panel reads its own lines, AI lines and
 * confirmed flag from it. Changes are not kept here: edits, resets and confirmations are
 * dispatched as actions that name the side, and the new state flows back down into the editor and
 * the centering preview. The confidence of the detection applies to both sides alike.
 */
import { CheckIcon, FrameIcon, RotateCcwIcon, ShieldCheckIcon, ShieldIcon } from 'lucide-react'
import { useId } from 'react'
import { Badge } from '@/components/ui/badge'
import { Button } from '@/components/ui/button'
import { Notice } from '@/components/ui/notice'
import { Panel } from '@/components/ui/panel'
import { cn } from '@/lib/base/cn'
import { computeCentering, defaultGuides, type PhotoGuides } from '@/lib/collector/pregrade/borders/centering'
import { CARD_SIDES, type CardSide, type PerSide, SIDE_LABELS } from '@/lib/collector/pregrade/card-sides'
import type { Pregrade } from '@/lib/collector/pregrade/page/use-pregrade'
import { BorderAssist } from './BorderAssist'

/**
 * Keyed by the detection's boundary confidence. The const assertion keeps each tone a literal type
 * instead of a plain string, so a new confidence level needs an entry here before the lookup below
 * compiles.
 */
const BANNERS = {
  high: { tone: 'good', text: 'AI Border Confidence: High' },
  medium: { tone: 'warn', text: 'AI Border Confidence: Medium · review recommended' },
  low: { tone: 'bad', text: 'AI Border Confidence: Low · manual refinement recommended' },
} as const

export function BorderRefineStep({
  pregrade,
  previews,
}: {
  pregrade: Pregrade
  /**
   * A side whose preview is null gets no panel, so it can't be adjusted or confirmed from here.
   */
  previews: PerSide<string | null>
}) {
  // Without a detection the confidence counts as low. That shows the strongest warning, and it
  // also stops dragged lines from snapping to AI lines in both editors.
  const confidence = pregrade.workflow.detection?.boundaryConfidence ?? 'low'
  return (
    <>
      <header>
        <h2 className="flex items-center gap-2">
          <FrameIcon aria-hidden className="size-5 text-ink-soft" />
          Confirm card borders
        </h2>
        <p className="mt-1 text-ink-soft text-sm">
          Step 2 of 2 · Adjust the <span className="text-card-edge">cyan outer edges</span> and{' '}
          <span className="text-warn">gold inner artwork frame</span> on both sides, then tap{' '}
          <strong className="text-ink">Confirm</strong>. Grading analysis runs only after both sides are
          locked in.
        </p>
      </header>
      <Notice tone={BANNERS[confidence].tone} icon={ShieldIcon}>
        {BANNERS[confidence].text}
      </Notice>
      <div className="grid grid-cols-1 items-start gap-3 md:grid-cols-2">
        {CARD_SIDES.map(
          (side) =>
            previews[side] && (
              <SideBorders
                key={side}
                side={side}
                src={previews[side]}
                pregrade={pregrade}
                lowConfidence={confidence === 'low'}
              />
            ),
        )}
      </div>
      <p className="text-ink-faint text-xs">
        Borders are used as ground truth for centering, edge, and whitening analysis. No defect markers or
        grading verdict appear until both sides are confirmed.
      </p>
    </>
  )
}

/**
 * Here src is a plain string: the parent renders the panel only after checking that the side has a
 * preview.
 */
type SideBordersProps = { side: CardSide; src: string; pregrade: Pregrade; lowConfidence: boolean }

/**
 * Each change is dispatched with its side, so the two panels share one workflow but edit separate
 * entries. Confirming makes the editor read-only and hides the AI reset. "Edit again" sends the
 * same action with the flag turned round, which unlocks the side.
 */
function SideBorders({ side, src, pregrade: { workflow, dispatch }, lowConfidence }: SideBordersProps) {
  const headingId = useId()
  // Null until the side has lines. The editor then draws default lines to start from, but the
  // confirm button stays disabled and the preview asks for an adjustment. The first drag or nudge
  // dispatches a full set, which turns those defaults into real lines.
  const guides = workflow.editGuides[side]
  // Null if the AI drew no lines for this side. In that case neither this panel's reset button nor
  // the one in the toolbar is shown.
  const aiGuides = workflow.aiGuides[side]
  // Decides alone whether the side is locked, and the button below sends its opposite. With true,
  // a click dispatches isConfirmed: false.
  const isConfirmed = workflow.confirmed[side]
  return (
    <Panel asChild className="grid grid-cols-1 gap-2.5">
      <section aria-labelledby={headingId}>
        <div className="flex items-center justify-between gap-2">
          <h3 id={headingId}>{SIDE_LABELS[side]} borders</h3>
          {isConfirmed && (
            <Badge tone="good">
              <ShieldCheckIcon aria-hidden />
              Borders Confirmed
            </Badge>
          )}
        </div>
        <BorderAssist
          imageSrc={src}
          guides={guides ?? defaultGuides()}
          aiGuides={aiGuides}
          readOnly={isConfirmed}
          lowConfidence={lowConfidence}
          onChange={(guides) => dispatch({ type: 'guides changed', side, guides })}
        />
        <LiveCenteringPreview guides={guides} lowConfidence={lowConfidence} />
        <div className="flex gap-2">
          {aiGuides && !isConfirmed && (
            <Button className="px-3" onClick={() => dispatch({ type: 'guides reset', side })}>
              <RotateCcwIcon aria-hidden />
              AI
            </Button>
          )}
          {/* A single button for "Confirm" and "Edit again", so that it keeps keyboard focus. */}
          <Button
            variant={isConfirmed ? 'plain' : 'ghost'}
            disabled={!guides}
            className="flex-1 px-2"
            onClick={() => dispatch({ type: 'side confirmed', side, isConfirmed: !isConfirmed })}
          >
            {isConfirmed ? <RotateCcwIcon aria-hidden /> : <CheckIcon aria-hidden />}
            {isConfirmed ? 'Edit again' : `Confirm ${side} borders`}
          </Button>
        </div>
      </section>
    </Panel>
  )
}

/**
 * Repeats the split between opposite margins as text below the editor. It takes the stored lines
 * and not the defaults, so it shows no figures for borders that nobody has set yet, although the
 * badge on the editor already does.
 */
function LiveCenteringPreview({
  guides,
  lowConfidence,
}: {
  /**
   * Null means that the side has no lines yet, neither detected nor drawn.
   */
  guides: PhotoGuides | null
  lowConfidence: boolean
}) {
  const line = 'rounded-sm px-2.5 py-2 text-xs'
  // This return has to come before the calculation, which needs a complete set of lines.
  if (!guides) {
    return (
      <p className={cn(line, 'border border-line border-dashed text-ink-faint')}>
        Adjust borders to preview centering…
      </p>
    )
  }
  // Uses the same function as the badge in the editor, so both show equal figures for the same
  // lines. Low confidence changes only the colours and the closing remark, not the numbers.
  const { lr, tb } = computeCentering(guides)
  return (
    <p
      className={cn(
        line,
        'flex flex-wrap gap-x-3 tabular-nums',
        lowConfidence ? 'bg-warn/8 text-gold-light' : 'bg-ink/6 text-ink-soft',
      )}
    >
      <span>
        L/R{' '}
        <strong>
          {lr.left}/{lr.right}
        </strong>
      </span>
      <span>
        T/B{' '}
        <strong>
          {tb.top}/{tb.bottom}
        </strong>
      </span>
      <em className="ml-auto">{lowConfidence ? 'refine to trust' : 'preview · no grade yet'}</em>
    </p>
  )
}
