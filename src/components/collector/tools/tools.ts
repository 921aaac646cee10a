import type { LinkProps } from '@tanstack/react-router'
import {
  ArrowLeftRightIcon,
  CalculatorIcon,
  ChartPieIcon,
  LayersIcon,
  type LucideIcon,
  ScanSearchIcon,
  TrendingUpIcon,
} from 'lucide-react'

export type Tool = {
  to?: LinkProps['to']
  icon: LucideIcon
  title: string
  desc: string
  cta: string
  /** The text of the tool's badge. Only tools with "Beta" or "New" can be opened. */
  status: string
}

/** All tools, in the order of the hub. */
export const TOOLS: Tool[] = [
  {
    to: '/meta',
    icon: TrendingUpIcon,
    title: 'Meta',
    desc: 'Track the One Piece competitive scene — top decks, leaders, archetypes, and movement.',
    cta: 'Open Meta',
    status: 'Beta',
  },
  {
    to: '/pregrade',
    icon: ScanSearchIcon,
    title: 'AI Pre-Grade',
    desc: 'AI-assisted card condition review for centering, whitening, corners, edges, and surface concerns.',
    cta: 'Open Pre-Grade',
    status: 'Beta',
  },
  {
    to: '/tools/trade',
    icon: ArrowLeftRightIcon,
    title: 'Trade Analyzer',
    desc: 'Compare trade value, risk, liquidity, and possible cash difference using market reference data.',
    cta: 'Open Analyzer',
    status: 'Beta',
  },
  {
    to: '/tools/allocation',
    icon: ChartPieIcon,
    title: 'Allocation Calculator',
    desc: 'Estimate preorder allocation outcomes, fulfillment, cut percentages, and refund exposure.',
    cta: 'Open Calculator',
    status: 'Beta',
  },
  {
    to: '/tools/profit',
    icon: CalculatorIcon,
    title: 'Profit Calculator',
    desc: 'Calculate net profit, ROI, break-even price, fees, taxes, grading/shipping costs, and resale scenarios.',
    cta: 'Open Calculator',
    status: 'Beta',
  },
  {
    to: '/tools/test-hand',
    icon: LayersIcon,
    title: 'Deck Test Hand Simulator',
    desc: 'Test opening hands, redraws, and deck consistency.',
    cta: 'Open Simulator',
    status: 'New',
  },
  {
    to: '/tools/op-playtest',
    icon: LayersIcon,
    title: 'DOZAD Solo Playtest Board',
    desc: 'Practice openings, turns, DON!! sequencing, and board flow.',
    cta: 'Open Board',
    status: 'Beta',
  },
  {
    to: '/tools/deck-builder',
    icon: LayersIcon,
    title: 'Deck Builder',
    desc: 'Build, validate, save, and test One Piece decks.',
    cta: 'Open Deck Builder',
    status: 'New',
  },
]
