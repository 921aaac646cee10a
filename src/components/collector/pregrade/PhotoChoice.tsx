/*
 * Lets the user pick the photos for a scan: one required photo per side, and optional closeups of
 * the corners in a collapsible panel. The chosen files aren't kept here; they are read from the
 * pregrade workflow, and each choice is sent back to it. The main photos go through `choosePhoto`,
 * while closeups are dispatched directly as workflow actions. A list of shooting tips is exported
 * separately for the page to place above.
 */
import { CheckIcon } from 'lucide-react'
import { Collapsible } from '@/components/ui/collapsible'
import { Panel } from '@/components/ui/panel'
import { Section } from '@/components/ui/section'
import { ADVANCED_SLOTS, CARD_SIDES, type PerSide, SIDE_LABELS } from '@/lib/collector/pregrade/card-sides'
import type { Pregrade } from '@/lib/collector/pregrade/page/use-pregrade'
import { AdvancedSlot, UploadSlot } from './PhotoSlots'

/**
 * Each text is also its React key, so no two tips may be the same.
 */
const TIPS = [
  'Bright, even lighting',
  'Avoid glare and reflections',
  'Whole card in frame',
  'Plain or dark background',
  'Camera straight, not angled',
  'Tap to focus — no blur',
]

export function ShootingTips() {
  return (
    <Panel>
      <h2 className="text-base">Before you shoot</h2>
      <ul className="mt-2 grid grid-cols-2 gap-x-3 gap-y-1.5 text-ink-soft text-sm sm:grid-cols-3">
        {TIPS.map((tip) => (
          <li key={tip} className="flex gap-1.5">
            <CheckIcon aria-hidden className="mt-0.5 size-3.5 shrink-0 text-good" />
            {tip}
          </li>
        ))}
      </ul>
    </Panel>
  )
}

/**
 * The previews are passed in for the two main photos only; each closeup slot makes its own from
 * its file.
 */
type PhotoChoiceProps = { pregrade: Pregrade; previews: PerSide<string | null>; disabled: boolean }

/**
 * `disabled` locks the slots, for choosing as well as for removing, but the closeup panel can
 * still be opened.
 */
export function PhotoChoice({ pregrade, previews, disabled }: PhotoChoiceProps) {
  return (
    <>
      <Section title="Basic Scan · Required" className="mt-1">
        <div className="mx-auto grid max-w-lg grid-cols-2 gap-3">
          {CARD_SIDES.map((side) => (
            <UploadSlot
              key={side}
              label={`${SIDE_LABELS[side]} Photo`}
              file={pregrade.workflow.photos[side]}
              previewUrl={previews[side]}
              disabled={disabled}
              onChange={(file) => pregrade.choosePhoto(side, file)}
            />
          ))}
        </div>
      </Section>
      <CloseupChoice pregrade={pregrade} disabled={disabled} />
    </>
  )
}

/**
 * Removing a closeup dispatches the same action as choosing one, with `file` set to null.
 */
function CloseupChoice({ pregrade: { workflow, dispatch }, disabled }: Omit<PhotoChoiceProps, 'previews'>) {
  // Counts keys, not files, so the workflow has to delete the key of a removed closeup: a key left
  // with a null value would still be counted as added.
  const count = Object.keys(workflow.advanced).length
  const title = (
    <>
      Advanced corner closeups
      <span className="block font-normal text-ink-faint text-sm">
        Optional · Improves corner & edge reads{count > 0 && ` · ${count} added`}
      </span>
    </>
  )
  // The slots are grouped by filtering `ADVANCED_SLOTS` for each side, so they keep that array's
  // order within a side. A slot without an entry in the workflow gets null, which shows it as
  // empty.
  return (
    <Panel className="py-2.5">
      <Collapsible title={title}>
        <div className="mt-2 grid gap-4 sm:grid-cols-2">
          {CARD_SIDES.map((side) => (
            <div key={side}>
              <h3 className="mb-1.5 text-sm">{SIDE_LABELS[side]} corners</h3>
              <div className="grid grid-cols-4 gap-2">
                {ADVANCED_SLOTS.filter((slot) => slot.side === side).map((slot) => (
                  <AdvancedSlot
                    key={slot.key}
                    slot={slot}
                    file={workflow.advanced[slot.key] ?? null}
                    disabled={disabled}
                    onChange={(file) => dispatch({ type: 'closeup chosen', key: slot.key, file })}
                  />
                ))}
              </div>
            </div>
          ))}
        </div>
        <p className="mt-3 text-ink-faint text-xs">
          Premium Advanced Scan tiers (edge & surface deep-dives) are coming soon.
        </p>
      </Collapsible>
    </Panel>
  )
}
