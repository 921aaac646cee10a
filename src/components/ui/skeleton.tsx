import { cn } from '@/lib/base/cn'

/** A placeholder for loading content. Give it the size of the final content. */
export function Skeleton({ className }: { className?: string }) {
  return <div aria-hidden className={cn('animate-pulse rounded-sm bg-ink/8', className)} />
}
