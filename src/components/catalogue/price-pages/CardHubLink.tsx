/*
 * Links to the One Piece page of a card, with its code in lower case as the slug: OP16-118 becomes
 * op16-118.
 */
import { Link } from '@tanstack/react-router'
import { ArrowUpRightIcon } from 'lucide-react'

export function CardHubLink({ cardCode }: { cardCode: string }) {
  return (
    <Link
      to="/card/$game/$slug"
      params={{ game: 'one-piece', slug: cardCode.toLowerCase() }}
      className="link inline-flex w-fit shrink-0 items-center gap-1 text-sm"
    >
      Open Card Hub
      <ArrowUpRightIcon aria-hidden className="size-3.5" />
    </Link>
  )
}
