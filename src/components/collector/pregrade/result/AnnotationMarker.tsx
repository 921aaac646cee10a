import { Badge } from '@/components/ui/badge'
import { Dialog, DialogBody, DialogContent, DialogTrigger } from '@/components/ui/dialog'
import { cn } from '@/lib/base/cn'
import { areaOf, type Finding, zoomOnto } from '@/lib/collector/pregrade/analysis/findings'
import { boxToScreen, type PhotoBox, percent } from '@/lib/collector/pregrade/borders/spaces'
import { describePlace, FindingNumber } from './ResultLists'
import { confidenceTone } from './tones'

type MarkerProps = { finding: Finding; src: string; card: PhotoBox }

/** Marks a finding's spot on the card, and opens an enlarged view of it. */
export function AnnotationMarker({ finding, src, card }: MarkerProps) {
  const { box, label, region, confidence } = finding
  const { colour, line } = confidenceTone(confidence)
  const title = (
    <>
      {label}
      {region && <span className="font-normal text-ink-soft"> · {region}</span>}
    </>
  )
  return (
    <Dialog>
      {/* Exact spots are on top: one may be inside the wide area of a vague one, and must stay clickable. */}
      <div className={cn('absolute', box && 'z-1')} style={boxToScreen(areaOf(finding))}>
        <DialogTrigger
          aria-label={box ? `Zoom into ${label}` : `Inspect ${label} (low confidence)`}
          className={cn(
            'absolute inset-0 size-full border-2 after:absolute after:-inset-3.5',
            colour,
            box
              ? ['rounded-[3px] hover:scale-102', line]
              : 'rounded-md bg-radial from-info/25 to-transparent',
          )}
        />
        <FindingNumber
          finding={finding}
          className={cn('pointer-events-none absolute', box ? '-top-2.5 -left-2.5' : 'top-1 left-1')}
        />
      </div>
      <DialogContent title={title}>
        <DialogBody className="gap-2">
          <AnnotationZoom finding={finding} src={src} card={card} />
        </DialogBody>
      </DialogContent>
    </Dialog>
  )
}

function AnnotationZoom({ finding, src, card }: MarkerProps) {
  const { x, y, scale } = zoomOnto(finding, card)
  const { tone, label, colour, line } = confidenceTone(finding.confidence)
  return (
    <>
      <div className="relative mx-auto aspect-square w-full max-w-[45svh] shrink-0 overflow-clip rounded-md bg-black">
        <img
          src={src}
          alt={`The ${finding.side} of the card, enlarged`}
          className="absolute top-1/2 left-1/2 max-w-none"
          style={{ width: percent(scale), translate: `${percent(-x)} ${percent(-y)}` }}
        />
        {finding.box && <div className={cn('absolute inset-[30%] rounded-sm border-2', colour, line)} />}
      </div>
      <p className="mt-1 flex flex-wrap items-center gap-2 text-ink-faint text-sm">
        <Badge tone={tone}>{label}</Badge>
        {describePlace(finding)}
      </p>
      <p>{finding.detail}</p>
      <AnnotationsNote />
    </>
  )
}

export const AnnotationsNote = () => (
  <p className="text-ink-faint text-xs">
    AI annotations are estimates based on uploaded photos and are not official grading results.
  </p>
)
