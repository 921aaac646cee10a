import { createFileRoute } from '@tanstack/react-router'
import { SellPage } from '@/components/sell/SellPage'
import { readSellPrefill } from '@/lib/sell/sell-prefill'

export const Route = createFileRoute('/sell')({ validateSearch: readSellPrefill, component: SellPage })
