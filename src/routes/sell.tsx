/*
 * Connects `/sell` to the sell page, with prefill values read from the search.
 */
import { createFileRoute } from '@tanstack/react-router'
import { SellPage } from '@/components/listings/sell/SellPage'
import { readSellPrefill } from '@/lib/listings/sell/sell-prefill'

export const Route = createFileRoute('/sell')({ validateSearch: readSellPrefill, component: SellPage })
