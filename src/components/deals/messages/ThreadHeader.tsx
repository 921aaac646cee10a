import { ChevronLeftIcon } from 'lucide-react'
import { SafeBackLink } from '@/components/app/shell/BackNavigation'
import { Avatar } from '@/components/ui/avatar'
import type { Pair } from '@/lib/deals/messages/message-queries'

type ThreadHeaderProps = {
  pair: Pair
  name: string
  peer: { avatar_url: string | null; verified: boolean } | null | undefined
}

/** Whom one is talking to. */
export function ThreadHeader({ name, peer }: ThreadHeaderProps) {
  return (
    <header className="flex min-h-14 shrink-0 items-center gap-1 border-line/60 border-b pr-4 pl-1">
      <SafeBackLink
        fallback="/messages"
        ariaLabel="Back"
        className="grid size-11 shrink-0 place-items-center rounded-md text-ink-soft hover:text-ink"
      >
        <ChevronLeftIcon aria-hidden className="size-6" />
      </SafeBackLink>
      <div className="flex min-w-0 flex-1 items-center gap-2.5 py-1.5">
        <Avatar name={name} src={peer?.avatar_url} />
        <h1 className="truncate text-lg">{name}</h1>
      </div>
    </header>
  )
}
