import { createFileRoute } from '@tanstack/react-router'
import { GundamDbPage } from '@/components/catalogue/gundam/GundamDbPage'
import { gundamHead } from '@/lib/catalogue/gundam/gundam-head'

export const Route = createFileRoute('/gundam-db/')({
  head: gundamHead,
  component: GundamDbPage,
})
