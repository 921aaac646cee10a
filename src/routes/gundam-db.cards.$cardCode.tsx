import { createFileRoute } from '@tanstack/react-router'
import { GundamCardDetailPage } from '@/components/catalogue/gundam/GundamCardDetailPage'
import { strict, strictSearch } from '@/lib/app/router/strict-search'
import { gundamHead } from '@/lib/catalogue/gundam/gundam-head'

const validateSearch = strictSearch({ from: strict.text({ max: 1000 }), priceId: strict.text() })

export const Route = createFileRoute('/gundam-db/cards/$cardCode')({
  validateSearch,
  head: gundamHead,
  component: GundamCardDetailPage,
})
