/*
 * Connects `/tools/profit` to the profit calculator page. The head tags are fixed, and the route
 * neither loads data nor reads starting values from the search.
 */
import { createFileRoute } from '@tanstack/react-router'
import { ProfitCalculatorPage } from '@/components/collector/calculators/ProfitCalculatorPage'

export const Route = createFileRoute('/tools/profit')({
  head: () => ({
    meta: [
      { title: 'Profit Calculator — Trader Tools — Holvane' },
      {
        name: 'description',
        content:
          'Estimate net profit, ROI, and break-even on card deals. Simple by default, with optional fees and costs.',
      },
    ],
  }),
  component: ProfitCalculatorPage,
})
