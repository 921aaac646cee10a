/*
 * Collects an admin's judgement of one scan: a feedback form, a review status, and the list of
 * feedback given before. The three parts share nothing but the scan's id. Each talks to the server
 * through its own query or mutation, so a slow or failed request in one doesn't block the others.
 */
import { useQuery } from '@tanstack/react-query'
import { ShieldIcon } from 'lucide-react'
import { useState } from 'react'
import { Button } from '@/components/ui/button'
import { Chip } from '@/components/ui/chip'
import { ChipRow } from '@/components/ui/chip-row'
import { Field } from '@/components/ui/field'
import { Panel } from '@/components/ui/panel'
import { feedbackQuery, useSetReviewStatus } from '@/lib/collector/pregrade/pregrade-queries'
import { ACCURACY_LABELS, REVIEW_STATUSES, type ReviewStatus } from '@/lib/collector/pregrade/scans/feedback'
import { FeedbackFields } from './FeedbackFields'

/**
 * Looked up by review status, so every entry of REVIEW_STATUSES needs a label here.
 */
const MARK_LABELS = { reviewed: 'Mark Final Reviewed', ground_truth: 'Mark Ground Truth' }

/** Lets admins rate how well the AI read the scan that was just saved. */
export function AdminCalibrationPanel({ scanId }: { scanId: string }) {
  return (
    <Panel className="grid grid-cols-1 gap-4 inset-ring-gold/45">
      <header className="flex items-center gap-2.5">
        <ShieldIcon aria-hidden className="size-6 text-gold" />
        <div>
          <h2>Admin Calibration</h2>
          <p className="text-ink-faint text-sm">Internal · Supervised feedback only</p>
        </div>
      </header>
      <FeedbackFields scanId={scanId} />
      <GroundTruth scanId={scanId} />
      <PriorFeedback scanId={scanId} />
    </Panel>
  )
}

/**
 * Offers one chip for each review status and a button that clears the choice. All of them are
 * disabled while a change is on its way, so two changes can't overtake each other.
 */
function GroundTruth({ scanId }: { scanId: string }) {
  // Null at first and after clearing. It is filled only by answers to changes made here, so no
  // chip is selected before the first one.
  const [held, setHeld] = useState<ReviewStatus | null>(null)
  const { mutate, isPending } = useSetReviewStatus(scanId)
  // Passing null clears the status. The selection follows the status in the server's answer and
  // not the click, so after a failed request the chips keep showing the last confirmed state.
  const mark = (status: ReviewStatus | null) =>
    mutate(status, { onSuccess: (answer) => setHeld(answer.status) })
  return (
    <Field
      label="Ground truth status"
      hint="Ground-truth examples stay internal and feed future supervised AI improvements. No automatic retraining occurs from user scans."
    >
      <ChipRow wrap>
        {REVIEW_STATUSES.map((status) => (
          <Chip key={status} selected={status === held} disabled={isPending} onClick={() => mark(status)}>
            {MARK_LABELS[status]}
          </Chip>
        ))}
        {held && (
          <Button size="sm" variant="quiet" disabled={isPending} onClick={() => mark(null)}>
            Clear
          </Button>
        )}
      </ChipRow>
    </Field>
  )
}

/**
 * Lists earlier records with their accuracy, and adds flags and notes only where there are some. A
 * record without them is a single label.
 */
function PriorFeedback({ scanId }: { scanId: string }) {
  const { data: records } = useQuery(feedbackQuery(scanId))
  // Covers loading, a failed first load and an empty list alike: the records are undefined or have
  // no entries, and the whole block with its heading is left out.
  if (!records?.length) return null
  return (
    <div>
      <h3 className="text-sm">Prior feedback ({records.length})</h3>
      <ul className="mt-1.5 grid grid-cols-1 gap-1.5 text-ink-soft text-sm">
        {records.map(({ id, accuracy, missedFlags, falsePositiveFlags, notes }) => (
          <li key={id} className="rounded-sm bg-ink/6 px-2.5 py-2">
            <strong className="text-ink">{ACCURACY_LABELS[accuracy]}</strong>
            {missedFlags.length > 0 && ` · missed: ${missedFlags.join(', ')}`}
            {falsePositiveFlags.length > 0 && ` · false+: ${falsePositiveFlags.join(', ')}`}
            {notes && <p className="italic">"{notes}"</p>}
          </li>
        ))}
      </ul>
    </div>
  )
}
