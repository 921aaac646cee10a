import { Skeleton } from '@/components/ui/skeleton'

/** Holds the place of a page that needs an account until it is known who is there. */
export function AuthPendingShell() {
  return (
    <div className="grid min-h-[40dvh] place-items-center">
      <Skeleton className="h-80 w-full max-w-sm rounded-md" />
    </div>
  )
}
