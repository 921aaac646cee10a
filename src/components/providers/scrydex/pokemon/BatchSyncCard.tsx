/*
 * Prices a batch of expansion syncs and starts it after a confirmation. The form object goes to
 * the estimate request, and the answer is held together with the form it belongs to. The expansion
 * ids in that answer are what the start request sends, so the order is estimate, confirm, run. A
 * changed form hides the estimate and disables the start button again. The batch status is a query
 * of its own, and its stale flag decides whether the button for clearing the lock appears.
 */
import { useQuery } from '@tanstack/react-query'
import { PlayIcon } from 'lucide-react'
import { useState } from 'react'
import { AlertDialog } from '@/components/ui/alert-dialog'
import { Button } from '@/components/ui/button'
import type { BatchEstimateInput } from '@/lib/providers/scrydex/input-schemas'
import {
  type BatchEstimate,
  batchStatusQuery,
  clearStaleLock,
  estimateBatch,
  startBatch,
} from '@/lib/providers/scrydex/pokemon/batch-queries'
import type { BatchResult } from '@/lib/providers/scrydex/pokemon/batch-reports'
import { useConsoleAction } from '@/lib/providers/use-console-action'
import { ConsoleCard } from '../../ConsoleCard'
import { Loaded } from '../../Loaded'
import { BatchEstimateBox, BatchResultBox, BatchStatusBox } from './BatchBoxes'
import { BatchForm } from './BatchForm'

const FIRST_FORM: BatchEstimateInput = {
  kind: 'cards',
  maxExpansions: 1,
  cardLimitPerExpansion: 50,
  order: 'newest',
  includePocket: false,
}

export function BatchSyncCard({ configured }: { configured: boolean }) {
  const [form, setForm] = useState(FIRST_FORM)
  // The form is kept beside its estimate because the two are compared by identity, not by content.
  // This relies on BatchForm handing over a new object for a change: an object altered in place
  // would keep an outdated estimate on screen.
  const [held, setHeld] = useState<{ estimate: BatchEstimate; form: BatchEstimateInput }>()
  const [result, setResult] = useState<BatchResult>()
  const [isConfirming, setIsConfirming] = useState(false)
  // An estimate is only valid for the input with which it was requested, and the form may have changed in the
  // meantime.
  const estimate = held?.form === form ? held.estimate : undefined
  // Empty while no estimate fits the current form. That disables the start button and also keeps
  // the dialog closed, whatever isConfirming says, so a batch can't be confirmed without ids.
  const expansionIds = estimate?.expansions.map((expansion) => expansion.expansion_id) ?? []

  const status = useQuery(batchStatusQuery())
  const clearing = useConsoleAction(clearStaleLock)
  const estimating = useConsoleAction(estimateBatch, {
    // Stores the input that was sent, not the current form. If the form was edited while the
    // request ran, the comparison above fails and the late estimate stays hidden.
    onAnswer(answer, asked) {
      setResult(undefined)
      setHeld({ estimate: answer, form: asked })
    },
  })
  // Dropping the held estimate after a run means the next batch needs a new one. The old result
  // goes as soon as a run starts, so it can't be taken for the outcome of the new run.
  const running = useConsoleAction(startBatch, {
    onStart: () => setResult(undefined),
    onAnswer(answer) {
      setResult(answer)
      setHeld(undefined)
    },
  })

  return (
    <ConsoleCard
      title="Controlled Batch Sync"
      note="Sequentially syncs a small number of expansions. Continues on per-expansion errors. Estimate first, then confirm."
    >
      <BatchForm form={form} onChange={setForm} />
      <div className="flex flex-wrap gap-2">
        <Button size="sm" busy={estimating.isPending} onClick={() => estimating.mutate(form)}>
          <PlayIcon aria-hidden />
          Estimate
        </Button>
        <Button
          size="sm"
          variant="main"
          disabled={expansionIds.length === 0}
          busy={running.isPending}
          onClick={() => setIsConfirming(true)}
        >
          <PlayIcon aria-hidden />
          Start batch sync
        </Button>
        {status.data?.active?.stale && (
          <Button size="sm" variant="danger" busy={clearing.isPending} onClick={() => clearing.mutate()}>
            Clear stale batch lock
          </Button>
        )}
      </div>
      <Loaded query={status}>{(answer) => <BatchStatusBox status={answer} />}</Loaded>
      {estimate && <BatchEstimateBox estimate={estimate} />}
      {result && <BatchResultBox result={result} />}
      <AlertDialog
        open={isConfirming && expansionIds.length > 0}
        onOpenChange={setIsConfirming}
        title="Start batch sync?"
        description={
          estimate && <span className="whitespace-pre-line">{describeCost(estimate, configured)}</span>
        }
        confirmLabel="Start"
        danger={false}
        onConfirm={() => running.mutate({ ...form, expansionIds, dryRun: !configured })}
      />
    </ConsoleCard>
  )
}

/**
 * The line breaks show in the dialog because of its whitespace-pre-line class. Without
 * configuration, an empty line and the dry-run note follow the four figures, matching the dryRun
 * flag that the confirmation sends.
 */
const describeCost = (estimate: BatchEstimate, configured: boolean) =>
  [
    `Kind: ${estimate.kind}`,
    `Expansions: ${estimate.expansions.length}`,
    `Estimated cards: ~${estimate.estimatedCards}`,
    `Estimated credits: ~${estimate.estimatedCredits}`,
    ...(configured ? [] : ['', '(Dry-run mode — no live Scrydex calls)']),
  ].join('\n')
