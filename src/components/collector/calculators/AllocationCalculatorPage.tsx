/*
 * Estimates how many units of a preorder arrive and how much money comes back for the rest. The
 * page keeps the inputs as one state object and computes the allocation from it on each render, so
 * the figures and the summary to copy can't fall behind the fields. Outcome lays the allocation
 * out as tiles, and CopyButton receives the finished summary text. The arithmetic and the
 * formatting come from the allocation library; this code handles the fields, the reset and the
 * feedback after copying.
 */
import { ChartPieIcon, CheckIcon, CopyIcon, RotateCcwIcon } from 'lucide-react'
import { useEffect, useState } from 'react'
import { ToolHeader } from '@/components/collector/tools/ToolHeader'
import { Badge } from '@/components/ui/badge'
import { Button } from '@/components/ui/button'
import { Field } from '@/components/ui/field'
import { FigureTile } from '@/components/ui/figure-tile'
import { Input } from '@/components/ui/input'
import { Notice } from '@/components/ui/notice'
import { Section } from '@/components/ui/section'
import { Switch } from '@/components/ui/switch'
import { copyText } from '@/lib/base/copy-text'
import {
  type Allocation,
  type AllocationInputs,
  calculateAllocation,
  DEFAULTS,
  formatNum,
  formatPHP,
  summarizeAllocation,
} from '@/lib/collector/calculators/allocation'
import { ResultGrid } from './ResultGrid'

/**
 * Counted in characters, including a decimal point. It is enforced by cutting the text in the
 * change handler, because browsers ignore maxLength on number inputs: typing 1234567890 leaves
 * 123456789.
 */
const LONGEST_NUMBER = 9
/**
 * How long the button says "Copied", in milliseconds.
 */
const COPIED_MS = 1800

/**
 * Each key names a property of the inputs, and "as const" keeps the keys literal so that
 * inputs[key] type-checks. The unit does more than label the field: "%" also sets the input's
 * maximum to 100, while the peso and unit fields have no maximum.
 */
const NUMBER_FIELDS = [
  { key: 'ordered', label: 'Quantity ordered', placeholder: '100', unit: 'units' },
  { key: 'allocationPct', label: 'Expected allocation', placeholder: '20', unit: '%' },
  { key: 'fullPrice', label: 'Unit full price', placeholder: '6500', unit: '₱' },
  { key: 'downpayment', label: 'Downpayment / unit', placeholder: '1000', unit: '₱' },
  { key: 'processingFeePct', label: 'Processing fee (opt)', placeholder: '0', unit: '%' },
] as const

/**
 * The keys must match the allocation's status values letter for letter, since Outcome looks the
 * badge's tone up by status.
 */
const STATUS_TONES = { Stable: 'good', Limited: 'gold', 'Heavy Allocation Risk': 'bad' } as const

export function AllocationCalculatorPage() {
  // Reset puts this same DEFAULTS object back, so it must never be changed in place.
  const [inputs, setInputs] = useState(DEFAULTS)
  // Merges into the inputs of the current render. One call per event is fine, but of two calls in
  // the same event the second would undo the first, so pass several values in one call.
  const change = (values: Partial<AllocationInputs>) => setInputs({ ...inputs, ...values })
  // Derived instead of stored, which leaves no second state to keep in step. Its hasInputs also
  // decides whether the summary can be copied.
  const allocation = calculateAllocation(inputs)

  return (
    <>
      <ToolHeader
        title="Allocation Calculator"
        icon={ChartPieIcon}
        badge="Beta"
        backLabel="Back to Trader Tools"
      >
        Estimate your preorder allocation, refund exposure, and net refund.
      </ToolHeader>
      <div className="grid grid-cols-2 items-end gap-3">
        <Field label="Product name (optional)" className="col-span-full">
          <Input
            placeholder="e.g. Chaos Rising Booster Box"
            maxLength={80}
            autoComplete="off"
            value={inputs.product}
            onChange={(event) => change({ product: event.target.value })}
          />
        </Field>
        {NUMBER_FIELDS.map(({ key, label, placeholder, unit }) => (
          <Field key={key} label={label}>
            <Input
              type="number"
              inputMode="decimal"
              step="any"
              min={0}
              max={unit === '%' ? 100 : undefined}
              placeholder={placeholder}
              trailing={unit}
              value={inputs[key]}
              onChange={(event) => change({ [key]: event.target.value.slice(0, LONGEST_NUMBER) })}
            />
          </Field>
        ))}
        <Field label="Fee refundable?">
          <Switch
            className="h-12"
            label={inputs.feeRefundable ? 'Yes' : 'No'}
            checked={inputs.feeRefundable}
            onChange={(event) => change({ feeRefundable: event.target.checked })}
          />
        </Field>
      </div>
      <div className="mt-4 flex gap-2.5">
        <CopyButton text={summarizeAllocation(inputs.product, allocation)} disabled={!allocation.hasInputs} />
        <Button onClick={() => setInputs(DEFAULTS)}>
          <RotateCcwIcon aria-hidden />
          Reset
        </Button>
      </div>
      <Outcome allocation={allocation} isFeeRefundable={inputs.feeRefundable} />
      <Notice className="mt-4">
        This is an estimate only. Final allocation, fees, and refunds depend on the distributor and retailer's
        policy and may differ from these projections.
      </Notice>
    </>
  )
}

/**
 * Keeps its own state, so that showing and clearing the tick doesn't render the calculator again.
 */
function CopyButton({ text, disabled }: { text: string; disabled: boolean }) {
  const [isCopied, setCopied] = useState(false)
  // Starts the countdown when the tick appears, and the cleanup stops it if the button is removed
  // first. Copying again while the tick is shown leaves the state at true, so the effect doesn't
  // run anew and the tick still ends 1.8 seconds after it appeared.
  useEffect(() => {
    if (!isCopied) return
    const timer = setTimeout(() => setCopied(false), COPIED_MS)
    return () => clearTimeout(timer)
  }, [isCopied])

  async function copy() {
    // The tick follows the result of the copy attempt, so a refused one doesn't claim success.
    // Either way copyText gets the message to tell the user.
    setCopied(
      await copyText(text, { copied: 'Summary copied to clipboard', refused: "Couldn't copy. Try again." }),
    )
  }

  return (
    <Button variant="main" className="flex-1" disabled={disabled} onClick={copy}>
      {isCopied ? <CheckIcon aria-hidden /> : <CopyIcon aria-hidden />}
      {isCopied ? 'Copied' : 'Copy summary'}
    </Button>
  )
}

/**
 * Takes the refundable flag beside the allocation just for the caption under the net refund; the
 * amount itself arrives already computed.
 */
function Outcome({ allocation, isFeeRefundable }: { allocation: Allocation; isFeeRefundable: boolean }) {
  // May be empty, in which case the section has no badge.
  const { status } = allocation
  return (
    <Section title="Estimated Outcome" action={status && <Badge tone={STATUS_TONES[status]}>{status}</Badge>}>
      <ResultGrid>
        <FigureTile
          highlight
          label="Units received"
          value={formatNum(allocation.received)}
          sub={`of ${formatNum(allocation.ordered)} ordered`}
        />
        <FigureTile label="Units cut" value={formatNum(allocation.cut)} sub="not delivered" />
        <FigureTile highlight label="Fulfillment rate" value={`${formatNum(allocation.fulfillmentPct)}%`} />
        <FigureTile label="Total order value" value={formatPHP(allocation.totalOrderValue)} />
        <FigureTile label="Downpayment paid" value={formatPHP(allocation.totalDownpayment)} />
        <FigureTile
          label="Refund exposure"
          value={formatPHP(allocation.refundExposure)}
          sub="from cut units"
          className="text-warn"
        />
        <FigureTile
          highlight
          label="Net refund est."
          value={formatPHP(allocation.netRefund)}
          sub={isFeeRefundable ? 'fee refundable' : 'fee deducted'}
        />
        <FigureTile
          label="Downpayment applied"
          value={formatPHP(allocation.downpaymentApplied)}
          sub="toward fulfilled units"
        />
      </ResultGrid>
    </Section>
  )
}
