/*
 * Works out what a resale earns after costs. All fields, the product name included, live in one
 * object of texts, from which the profit is calculated anew on each render. That result goes to
 * the banner above the fields, to the tiles and the breakdown below them, and into the copied
 * summary. Two small helpers inside the component tie the inputs to the state by key, so a further
 * optional cost needs an entry in OPTIONAL_COSTS and no new markup here.
 */
import { CalculatorIcon, CopyIcon, RotateCcwIcon } from 'lucide-react'
import { type ChangeEvent, useState } from 'react'
import { ToolHeader } from '@/components/collector/tools/ToolHeader'
import { Button } from '@/components/ui/button'
import { Collapsible } from '@/components/ui/collapsible'
import { Field } from '@/components/ui/field'
import { Input } from '@/components/ui/input'
import { Panel } from '@/components/ui/panel'
import { Section } from '@/components/ui/section'
import { copyText } from '@/lib/base/copy-text'
import { toast } from '@/lib/base/toast'
import {
  calculateProfit,
  OPTIONAL_COSTS,
  type ProfitField,
  type ProfitInputs,
  summarizeProfit,
} from '@/lib/collector/calculators/profit'
import { CostBreakdown, ProfitResults, StatusBanner } from './ProfitResults'

export function ProfitCalculatorPage() {
  // Starts without any keys: a field that was never touched is absent, while one that was cleared
  // holds an empty string.
  const [inputs, setInputs] = useState<ProfitInputs>({})
  const [areCostsOpen, setCostsOpen] = useState(false)
  const profit = calculateProfit(inputs)

  // Gives an input its value and handler. The fallback to an empty string keeps the input
  // controlled from the start; with undefined, React would treat it as uncontrolled and warn at
  // the first letter.
  const textOf = (key: ProfitField) => ({
    value: inputs[key] ?? '',
    onChange: (event: ChangeEvent<HTMLInputElement>) => setInputs({ ...inputs, [key]: event.target.value }),
  })
  // Called as a function and not used as a component. A component defined in here would be a new
  // type on each render, so React would remount the input and the focus would be lost after every
  // letter.
  const amountField = (key: ProfitField, label: string, unit: string) => (
    <Field key={key} label={label}>
      <Input inputMode="decimal" placeholder="0" trailing={unit} {...textOf(key)} />
    </Field>
  )

  function copySummary() {
    // The button stays enabled without inputs and explains here what is needed, instead of copying
    // a summary without figures.
    if (profit.status === 'idle') return toast.error('Enter purchase cost and selling price first.')
    void copyText(summarizeProfit(inputs.product, profit), {
      copied: 'Summary copied',
      refused: 'Copy failed',
    })
  }

  // Also folds the optional costs, since they have their own state. That state follows the
  // element's own toggle event, so opening it by hand and closing it from here stay in step.
  function reset() {
    setInputs({})
    setCostsOpen(false)
  }

  return (
    <>
      <ToolHeader
        title="Profit Calculator"
        icon={CalculatorIcon}
        badge="Beta"
        backLabel="Back to Trader Tools"
      >
        Bought a card for ₱X. Selling for ₱Y. How much do you actually make?
      </ToolHeader>
      <StatusBanner profit={profit} />
      <Section title="The Deal">
        <div className="grid gap-3 sm:grid-cols-2">
          <Field label="Product name (optional)" className="col-span-full">
            <Input placeholder="e.g. OP13 Manga" {...textOf('product')} />
          </Field>
          {amountField('purchase', 'Purchase cost', '₱')}
          {amountField('selling', 'Expected selling price', '₱')}
        </div>
      </Section>
      <Panel className="mt-5 py-2">
        <Collapsible
          open={areCostsOpen}
          onToggle={(event) => setCostsOpen(event.currentTarget.open)}
          title={
            <>
              Optional Costs
              <span className="block font-normal text-ink-faint text-sm">
                Fees, shipping, grading, taxes — leave blank if not applicable.
              </span>
            </>
          }
        >
          <div className="mt-2 grid gap-3 sm:grid-cols-2">
            {OPTIONAL_COSTS.map(({ key, label, unit }) => amountField(key, label, unit))}
          </div>
        </Collapsible>
      </Panel>
      <ProfitResults profit={profit} />
      {profit.costs.length > 0 && <CostBreakdown profit={profit} />}
      <div className="mt-5 flex gap-2.5">
        <Button variant="main" className="flex-1" onClick={copySummary}>
          <CopyIcon aria-hidden />
          Copy Summary
        </Button>
        <Button onClick={reset}>
          <RotateCcwIcon aria-hidden />
          Reset
        </Button>
      </div>
      <p className="mt-4 text-center text-ink-faint text-xs">
        Estimates only. Actual profit depends on final sale terms, fees, and taxes.
      </p>
    </>
  )
}
