import type { ReactNode } from 'react'
import { formatDateTime } from '@/lib/base/format-date'

export function Code({ children }: { children: ReactNode }) {
  return <code className="font-mono text-xs">{children}</code>
}

/** A name above its id. */
export function NameWithId({ name, id }: { name: ReactNode; id: ReactNode }) {
  return (
    <div className="min-w-0">
      <div className="font-semibold">{name}</div>
      <div className="text-ink-faint">
        <Code>{id}</Code>
      </div>
    </div>
  )
}

/** An error message, cut to one line; the tooltip contains all of it. */
export function ErrorLine({ message }: { message: string | null }) {
  if (!message) return null
  return (
    <span title={message} className="block max-w-60 truncate text-bad">
      {message}
    </span>
  )
}

export function Thumbnail({ src, alt }: { src: string; alt: string }) {
  return (
    <img src={src} alt={alt} loading="lazy" className="h-10 w-7.25 max-w-none rounded-[3px] object-contain" />
  )
}

/** Formats a time. Other text is returned unchanged. */
export function formatTime(time: string | null) {
  if (!time) return '—'
  return Number.isNaN(Date.parse(time)) ? time : formatDateTime(time)
}

export const formatCardCount = (row: {
  synced_card_count: number | null
  expected_card_count: number | null
}) => `${row.synced_card_count ?? 0}/${row.expected_card_count ?? '?'}`

/** A card's picture, or a grey box if there is none. */
export function CardThumbnail({ src, alt }: { src: string | null; alt: string }) {
  return src ? <Thumbnail src={src} alt={alt} /> : <div className="h-10 w-7.25 rounded-[3px] bg-ink/10" />
}
