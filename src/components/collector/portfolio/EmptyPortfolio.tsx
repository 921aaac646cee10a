/*
 * Tells a user without holdings that the portfolio is empty, and links to the card database, where
 * cards can be added.
 */
import { Link } from '@tanstack/react-router'
import { BriefcaseIcon } from 'lucide-react'
import { EmptyState } from '@/components/ui/empty-state'

export function EmptyPortfolio() {
  return (
    <EmptyState icon={BriefcaseIcon} title="Your portfolio is empty">
      Add cards from{' '}
      <Link to="/card-database" className="link underline">
        Card DB
      </Link>{' '}
      to start tracking your collection.
    </EmptyState>
  )
}
