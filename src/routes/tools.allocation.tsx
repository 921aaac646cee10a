/*
 * Connects `/tools/allocation` to the preorder allocation calculator. The head tags are fixed, and
 * no loader or search validation is set up, so the route hands the page no data.
 */
import { createFileRoute } from '@tanstack/react-router'
import { AllocationCalculatorPage } from '@/components/collector/calculators/AllocationCalculatorPage'

export const Route = createFileRoute('/tools/allocation')({
  head: () => ({
    meta: [
      { title: 'Allocation Calculator — Trader Tools — Holvane' },
      {
        name: 'description',
        content: 'Estimate your preorder allocation, refund exposure, and net refund as an end-user buyer.',
      },
    ],
  }),
  component: AllocationCalculatorPage,
})
