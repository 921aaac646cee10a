import { useState } from 'react'
import type { TitleSuggestion } from '@/lib/listings/title-parser'
import { type ListingDefaults, useListingDefaults } from '@/lib/listings/use-listing-defaults'
import { useTitleSuggestion } from '@/lib/listings/use-title-suggestion'
import { applySuggestion, EMPTY_SELL_FORM, prefillCard, type SellForm } from './sell-form'
import type { SellPrefill } from './sell-prefill'

export type SellFormState = {
  form: SellForm
  /** What the title says about the item. */
  suggestion: TitleSuggestion
  defaults: ListingDefaults
  change: (change: Partial<SellForm> | ((form: SellForm) => SellForm)) => void
}

/** The form of a new listing. Call this in the page, so that the input survives a change of steps. */
export function useSellForm(userId: string, link: SellPrefill): SellFormState {
  const [form, setForm] = useState(EMPTY_SELL_FORM)
  const [isPrefilled, setIsPrefilled] = useState(false)
  const [hasTerms, setHasTerms] = useState(false)
  const defaults = useListingDefaults(userId)

  const prefilled = isPrefilled ? form : prefillCard(form, link)
  if (prefilled !== form) {
    setIsPrefilled(true)
    setForm(prefilled)
  }
  // Only the first terms to load are filled in: later ones were saved from this form.
  if (defaults.isRead && !hasTerms) {
    setHasTerms(true)
    if (defaults.saved) setForm({ ...prefilled, terms: defaults.saved })
  }

  const suggestion = useTitleSuggestion(form.title, (found) =>
    setForm((form) => applySuggestion(form, found)),
  )

  return {
    form,
    suggestion,
    defaults,
    change: (change) =>
      setForm((form) => (typeof change === 'function' ? change(form) : { ...form, ...change })),
  }
}
