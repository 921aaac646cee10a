import { Badge } from '@/components/ui/badge'
import { Collapsible } from '@/components/ui/collapsible'

const EXTRA_SUGGESTIONS = [
  { label: 'Corner Close-up', hint: 'Show all four corners clearly' },
  { label: 'Surface Detail', hint: 'Capture scratches, print lines, or holo pattern' },
  { label: 'Whitening / Damage', hint: 'Be honest about edge wear or whitening' },
  { label: 'Seal Condition', hint: 'For sealed products, show the seal up close' },
  { label: 'Extra Angle', hint: 'Side angle, tilt, or grading label detail' },
]

const SEALED_CATEGORIES = ['sealed', 'accessories']

type PhotoGuidanceProps = { count: number; max: number; category: string }

export function PhotoGuidance({ count, max, category }: PhotoGuidanceProps) {
  return (
    <Collapsible title="Photo tips" aside={`${count} / ${max} photos uploaded`}>
      <h3 className="text-sm">Suggested shots</h3>
      <ul className="mt-1.5 flex flex-wrap gap-1.5">
        {['Front View', 'Back View'].map((label) => (
          <li key={label}>
            <Badge tone="gold">{label}</Badge>
          </li>
        ))}
        {EXTRA_SUGGESTIONS.map(({ label, hint }) => (
          <li key={label} title={hint}>
            <Badge>{label}</Badge>
          </li>
        ))}
      </ul>
      <h3 className="mt-3 text-sm">Gentle tips</h3>
      <ul className="mt-1 list-disc pl-5 text-ink-soft text-sm">
        <li>Use bright, even lighting</li>
        <li>Avoid blurry or shaky photos</li>
        <li>Capture corners and edges clearly</li>
        <li>Show defects honestly — collectors value transparency</li>
        <li>
          {SEALED_CATEGORIES.includes(category)
            ? 'For sealed products, show seal, shrink, and box condition'
            : 'For raw cards, a quick surface angle helps spot whitening'}
        </li>
      </ul>
    </Collapsible>
  )
}
