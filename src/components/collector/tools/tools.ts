import type { LinkProps } from '@tanstack/react-router'
import { LayersIcon, type LucideIcon, ScanSearchIcon } from 'lucide-react'

export type Tool = {
  to?: LinkProps['to']
  icon: LucideIcon
  title: string
  desc: string
  cta: string
  /** "Beta" and "New" mark a tool that is open. */
  status: string
}

/** In the order of the hub. */
export const TOOLS: Tool[] = [
  {
    to: '/pregrade',
    icon: ScanSearchIcon,
    title: 'AI Pre-Grade',
    desc: 'AI-assisted card condition review for centering, whitening, corners, edges, and surface concerns.',
    cta: 'Open Pre-Grade',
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
