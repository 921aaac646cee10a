import { Badge } from '@/components/ui/badge'
import { pluralize } from '@/lib/base/pluralize'
import type { PregradeAnalysis } from '@/lib/collector/pregrade/analysis/analysis'
import { numberFindings } from '@/lib/collector/pregrade/analysis/findings'
import { boxToScreen } from '@/lib/collector/pregrade/borders/spaces'
import { type CardSide, SIDE_LABELS } from '@/lib/collector/pregrade/card-sides'
import { CentreLines, GuideRects, PhotoFrame } from '../PhotoFrame'
import { AnnotationMarker } from './AnnotationMarker'

/** The user's own photo, with the findings from its analysed crop. */
export function AnnotatedImage({
  src,
  side,
  analysis,
}: {
  src: string
  side: CardSide
  analysis: PregradeAnalysis
}) {
  const findings = numberFindings(analysis.annotations).filter((finding) => finding.side === side)
  const geometry = analysis.debugGeometry?.[side]
  const detected = analysis.cardDetection[`${side}Box`]
  const card = geometry?.cropBox ?? detected
  const guides = geometry?.normalizedGuides ?? analysis.centeringGuides[side].active
  const hasCrosshair =
    side === 'front' &&
    analysis.centering !== 'Good' &&
    !guides &&
    !findings.some(({ type }) => type === 'centering')

  return (
    <figure>
      <PhotoFrame src={src} alt={`The ${side} of the card`}>
        {card && (
          <div
            className="absolute shadow-[0_0_0_100vmax_rgb(0_0_0/0.3)] outline outline-good/40"
            style={boxToScreen(card)}
          >
            {hasCrosshair && (
              <>
                <CentreLines className="bg-warn/70" />
                <Badge
                  variant="overlay"
                  tone="warn"
                  className="-translate-x-1/2 absolute top-1 left-1/2 whitespace-nowrap"
                >
                  Border check
                </Badge>
              </>
            )}
            {guides && <GuideRects guides={guides} />}
            {findings.map((finding) => (
              <AnnotationMarker key={finding.number} finding={finding} src={src} card={card} />
            ))}
          </div>
        )}
      </PhotoFrame>
      <figcaption className="mt-1 text-center text-ink-soft text-xs">
        {SIDE_LABELS[side]}
        {detected && findings.length > 0 && ` · ${pluralize(findings.length, 'marker')}`}
      </figcaption>
    </figure>
  )
}
