import { useQuery } from '@tanstack/react-query'
import { useState } from 'react'
import { resolveGradedReferencePricePhp } from '@/lib/portfolio-multi.functions'
import { readPesos, toPesoText } from './holding-form'
import { labelSlab, type PortfolioGame } from './holding-terms'
import type { SlabReason } from './reference-prices.server'

export const SLAB_COMPANIES = ['PSA', 'BGS', 'CGC', 'TAG', 'ACE', 'SGC', 'Other']
export const GRADES = ['10', '9.5', '9', '8.5', '8', '7.5', '7', '6.5', '6', '5', '4', '3', '2', '1', 'Other']
export const DESIGNATIONS_BY_COMPANY: Record<string, string[]> = {
  BGS: ['Black Label', 'Pristine'],
  CGC: ['Pristine'],
}

/** An empty designation means a standard grade. */
type SlabChoice = { company: string; grade: string; designation: string }
type Card = { game: PortfolioGame; cardCode: string; variantKey?: string | null }

export type SlabForm = ReturnType<typeof useSlabForm>

/**
 * State of the add dialog's slab fields. The price is looked up for each chosen grade, unless the collector
 * types one.
 */
export function useSlabForm({ game, cardCode, variantKey }: Card, isSlab: boolean) {
  const [choice, setChoice] = useState<SlabChoice>({ company: 'PSA', grade: '10', designation: '' })
  const [certNumber, setCertNumber] = useState('')
  const [typed, setTyped] = useState({ text: '', isForThisChoice: false })

  const slab = {
    gradingCompany: choice.company,
    grade: choice.grade,
    gradeDesignation: choice.designation || null,
  }
  const isListed = choice.company !== 'Other' && choice.grade !== 'Other'
  const request = { game, cardCode, variantKey, ...slab }
  // Each choice has its own query key, so that a late response can't set the price of another choice.
  const lookup = useQuery({
    queryKey: ['slab-reference', request],
    queryFn: () => resolveGradedReferencePricePhp({ data: request }),
    enabled: isSlab && isListed,
    staleTime: Infinity,
    gcTime: 0,
    retry: false,
  })

  const answer = typed.isForThisChoice ? undefined : lookup.data
  const priceText = answer ? toPesoText(answer.gradedReferencePricePhp) : typed.text

  function choose(change: Partial<SlabChoice>) {
    const next = { ...choice, ...change }
    setChoice(next)
    // A typed price stays until a lookup replaces it. A price that was looked up for another grade is
    // cleared, and so is any price if "Other" is chosen, for which there is no lookup.
    const keepsText = !answer && next.company !== 'Other' && next.grade !== 'Other'
    setTyped({ text: keepsText ? typed.text : '', isForThisChoice: false })
  }

  return {
    ...choice,
    choose,
    certNumber,
    setCertNumber,
    priceText,
    typePrice: (text: string) => setTyped({ text, isForThisChoice: true }),
    isLookingUp: isSlab && lookup.isFetching && !typed.isForThisChoice,
    message: answer && describeLookup(answer.reason, choice),
    fields: {
      ...slab,
      certNumber: certNumber.trim() || null,
      gradedReferencePricePhp: readPesos(priceText),
      gradedReferencePriceSource: answer ? ('external' as const) : ('manual' as const),
    },
  }
}

function describeLookup(reason: SlabReason | null, { company, grade, designation }: SlabChoice) {
  const label = labelSlab(company, grade, designation)
  switch (reason) {
    case null:
      return `Prefilled from Holvane slab pricing (${label}). Edit to override.`
    case 'no_card':
      return 'No graded references on file for this card yet.'
    case 'no_company':
      return `No ${company} references on file for this card yet.`
    case 'no_designation':
      return `No ${label} reference found for this card yet — special designation prices are tracked separately.`
    case 'no_fx':
      return 'USD→PHP rate unavailable — slab price could not be converted.'
    case 'unsupported_game':
      return 'Graded pricing not yet available for this game.'
    default:
      return `No ${label} reference found for this card yet.`
  }
}
