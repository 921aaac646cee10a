import { useEffect, useState } from 'react'
import { parseTitle, type TitleSuggestion } from '@/lib/listings/title-parser'
import { type ListingDefaults, useListingDefaults } from '@/lib/listings/use-listing-defaults'
import { applySuggestion, EMPTY_SELL_FORM, prefillCard, type SellForm } from './sell-form'
import type { SellPrefill } from './sell-prefill'

const TYPING_PAUSE_MS = 180

export type SellFormState = {
  form: SellForm
  /** What the title says about the item. */
  suggestion: TitleSuggestion
  defaults: ListingDefaults
  change: (change: Partial<SellForm> | ((form: SellForm) => SellForm)) => void
}

/** The answers of a new listing. They belong to the page, so that no step loses them. */
export function useSellForm(userId: string, link: SellPrefill): SellFormState {
  const [form, setForm] = useState(EMPTY_SELL_FORM)
  const [suggestion, setSuggestion] = useState<TitleSuggestion>({})
  const [isPrefilled, setIsPrefilled] = useState(false)
  const [hasTerms, setHasTerms] = useState(false)
  const defaults = useListingDefaults(userId)

  const prefilled = isPrefilled ? form : prefillCard(form, link)
  if (prefilled !== form) {
    setIsPrefilled(true)
    setForm(prefilled)
  }
  // Only the first answer fills in the form: what is saved later came from it.
  if (defaults.isRead && !hasTerms) {
    setHasTerms(true)
    if (defaults.saved) setForm({ ...prefilled, terms: defaults.saved })
  }

  const title = form.title.trim()
  useEffect(() => {
    const timer = setTimeout(() => {
      const found = parseTitle(title)
      setSuggestion(found)
      setForm((form) => applySuggestion(form, found))
    }, TYPING_PAUSE_MS)
    return () => clearTimeout(timer)
  }, [title])

  return {
    form,
    suggestion: title ? suggestion : {},
    defaults,
    change: (change) =>
      setForm((form) => (typeof change === 'function' ? change(form) : { ...form, ...change })),
  }
}
