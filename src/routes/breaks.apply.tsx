/*
 * Renders `ApplyBreaker` at `/breaks/apply` with a fixed title and no route loader.
 */
import { createFileRoute } from '@tanstack/react-router'
import { ApplyBreaker } from '@/components/community/breaks/ApplyBreaker'

export const Route = createFileRoute('/breaks/apply')({
  head: () => ({ meta: [{ title: 'Apply as Breaker — Holvane' }] }),
  component: ApplyBreaker,
})
