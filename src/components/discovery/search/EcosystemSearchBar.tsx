import { keepPreviousData, useQuery } from '@tanstack/react-query'
import { useNavigate } from '@tanstack/react-router'
import { type FormEvent, type KeyboardEvent, useEffect, useRef, useState } from 'react'
import { SearchInput } from '@/components/ui/search-input'
import { Spinner } from '@/components/ui/spinner'
import { cn } from '@/lib/base/cn'
import { useDebouncedValue } from '@/lib/base/use-debounced-value'
import { ecosystemSearchQuery } from '@/lib/discovery/search/ecosystem-search'
import { isSearchable } from '@/lib/discovery/search/search-rules'
import { SuggestionList } from './SuggestionList'

type EcosystemSearchBarProps = {
  placeholder?: string
  className?: string
  autoFocus?: boolean
  /** The initial text. A later change doesn't replace the text in the box. */
  initialQuery?: string
}

/** Suggests cards, decks and listings while the user types; Enter opens all results. */
export function EcosystemSearchBar({
  placeholder = 'Search cards, decks, leaders, and market listings…',
  className,
  autoFocus,
  initialQuery = '',
}: EcosystemSearchBarProps) {
  const navigate = useNavigate()
  const box = useRef<HTMLElement>(null)
  const [text, setText] = useState(initialQuery)
  const [isOpen, setIsOpen] = useState(false)
  const close = () => setIsOpen(false)

  useEffect(() => {
    function closeFromOutside(event: Event) {
      if (!box.current?.contains(event.target as Node)) setIsOpen(false)
    }
    const listening = new AbortController()
    for (const type of ['pointerdown', 'focusin'])
      document.addEventListener(type, closeFromOutside, listening)
    return () => listening.abort()
  }, [])

  function submit(event?: FormEvent) {
    event?.preventDefault()
    if (!text.trim()) return
    close()
    void navigate({ to: '/search', search: { q: text.trim() } })
  }

  function closeOnEscape(event: KeyboardEvent) {
    if (event.key !== 'Escape' || !isOpen) return
    // Otherwise, the browser would also clear the box.
    event.preventDefault()
    box.current?.querySelector('input')?.focus()
    close()
  }

  return (
    <search ref={box} className={cn('relative block', className)}>
      <form onSubmit={submit} onKeyDown={closeOnEscape}>
        <SearchInput
          aria-label="Search the ecosystem"
          placeholder={placeholder}
          autoFocus={autoFocus}
          maxLength={120}
          value={text}
          // Stays closed for the initial text: `autoFocus` may take effect late, and would cover the page's
          // results with suggestions for the same text.
          onFocus={() => setIsOpen(text !== initialQuery)}
          onClick={() => setIsOpen(true)}
          onValueChange={(typed) => {
            setText(typed)
            setIsOpen(true)
          }}
        />
        {isOpen && isSearchable(text) && <Suggestions text={text.trim()} onPick={close} onSeeAll={submit} />}
      </form>
    </search>
  )
}

type SuggestionsProps = { text: string; onPick: () => void; onSeeAll: () => void }

/** Each text has its own cache entry, so a late response for an earlier one is never shown. */
function Suggestions({ text, ...actions }: SuggestionsProps) {
  const settled = useDebouncedValue(text, 180)
  const { data, isError } = useQuery({
    ...ecosystemSearchQuery(settled, 5),
    placeholderData: keepPreviousData,
  })
  if (!data && isError) return null
  return (
    <div className="absolute inset-x-0 top-full z-30 mt-1.5 max-h-[60dvh] overflow-y-auto overscroll-contain rounded-md bg-raised py-1 shadow-float inset-ring inset-ring-line">
      {data ? (
        <SuggestionList results={data} {...actions} />
      ) : (
        <p className="px-3.5 py-3 text-md">
          <Spinner label="Searching the ecosystem…" />
        </p>
      )}
    </div>
  )
}
