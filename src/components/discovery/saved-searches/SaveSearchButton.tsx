import { useQuery } from '@tanstack/react-query'
import { Link } from '@tanstack/react-router'
import { BookmarkPlusIcon, CheckIcon } from 'lucide-react'
import { useState } from 'react'
import { Button } from '@/components/ui/button'
import { Dialog, DialogTrigger } from '@/components/ui/dialog'
import { useAuth } from '@/lib/accounts/auth/auth-context'
import { keepSetFilters, type PageFilters } from '@/lib/discovery/saved-searches/saved-search-filters'
import {
  type SavedSearchType,
  savedSearchExistsQuery,
} from '@/lib/discovery/saved-searches/saved-search-queries'
import { SaveSearchDialog } from './SaveSearchDialog'

type SaveSearchButtonProps = {
  type: SavedSearchType
  /** The page's filters, by the names under which they are saved. */
  filters: PageFilters
  defaultName?: string
}

export function SaveSearchButton({ type, filters, defaultName }: SaveSearchButtonProps) {
  const { user } = useAuth()
  const [isOpen, setIsOpen] = useState(false)
  const wanted = keepSetFilters(filters)
  const { data: savedId } = useQuery(savedSearchExistsQuery(user?.id, type, wanted))

  // Doesn't replace an open dialog: after an error, the search may turn out to be saved, but the user's input
  // has to stay.
  if (savedId && !isOpen) {
    return (
      <Button asChild size="sm" variant="ghost" className="text-good inset-ring-good/45 hover:bg-good/10">
        <Link to="/profile">
          <CheckIcon aria-hidden />
          Saved
        </Link>
      </Button>
    )
  }
  const isEmpty = Object.keys(wanted).length === 0
  return (
    <Dialog open={isOpen} onOpenChange={setIsOpen}>
      <DialogTrigger asChild>
        <Button
          size="sm"
          variant="ghost"
          disabled={isEmpty}
          title={isEmpty ? 'Add a filter or keyword first' : 'Save this search'}
        >
          <BookmarkPlusIcon aria-hidden />
          Save Search
        </Button>
      </DialogTrigger>
      {/* The key gives each search its own form: the previous one may still be saving. */}
      <SaveSearchDialog
        key={JSON.stringify(wanted)}
        type={type}
        filters={wanted}
        defaultName={defaultName}
        onClose={() => setIsOpen(false)}
      />
    </Dialog>
  )
}
