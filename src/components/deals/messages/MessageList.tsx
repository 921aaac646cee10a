import { Fragment, useEffect, useRef, useState } from 'react'
import { lazyOverlay } from '@/components/ui/lazy-part'
import { QueryError } from '@/components/ui/query-error'
import { Skeleton } from '@/components/ui/skeleton'
import { manilaDay } from '@/lib/base/manila-time'
import type { Pair, ThreadMessage } from '@/lib/deals/messages/message-queries'
import { dateLabel } from '@/lib/deals/messages/message-texts'
import { useThread } from '@/lib/deals/messages/use-thread'
import { MessageRow } from './MessageRow'

const ImageLightbox = lazyOverlay(() => import('./ImageLightbox'), 'ImageLightbox')

export function MessageList({ pair, peerName }: { pair: Pair; peerName: string }) {
  const { data: messages, isError, refetch } = useThread(pair)
  const scroller = useRef<HTMLElement>(null)

  // Depends on the newest message, not on the number of messages, which stays at 500 in long conversations.
  const newestId = messages?.at(-1)?.id
  useEffect(() => {
    if (newestId) scroller.current?.scrollTo({ top: 0 })
  }, [newestId])

  // `flex-col-reverse` starts scrolled to the end and stays there, whatever loads or opens later.
  return (
    <section
      ref={scroller}
      aria-label="Conversation"
      // biome-ignore lint/a11y/noNoninteractiveTabindex: the keyboard has to reach what scrolls
      tabIndex={0}
      className="scrollbar-thin relative flex min-h-0 flex-1 flex-col-reverse gap-3 overflow-y-auto overscroll-contain px-4 py-3 -outline-offset-2 motion-safe:scroll-smooth"
    >
      {isError && (
        <QueryError compact message="Unable to load this conversation. Please try again." onRetry={refetch} />
      )}
      {!messages && !isError && <BubblesPlaceholder />}
      {messages?.length === 0 && <p className="m-auto text-ink-soft">Say hi to {peerName}.</p>}
      {messages && <Messages messages={messages} pair={pair} peerName={peerName} />}
    </section>
  )
}

function Messages({ messages, pair, peerName }: { messages: ThreadMessage[]; pair: Pair; peerName: string }) {
  const [photoIndex, setPhotoIndex] = useState<number | null>(null)
  const photos = messages.flatMap(({ image_url: src }) => (src ? [{ src, alt: 'Chat attachment' }] : []))
  const openImage = (src: string) =>
    setPhotoIndex(
      Math.max(
        photos.findIndex((photo) => photo.src === src),
        0,
      ),
    )
  return (
    <div role="log" className="flex flex-col gap-2">
      {messages.map((message, index) => {
        const before = messages[index - 1]
        return (
          <Fragment key={message.id}>
            {!(before && manilaDay(before.created_at) === manilaDay(message.created_at)) && (
              <p className="my-1 self-center rounded-full bg-surface px-3 py-1 text-ink-soft text-xs">
                {dateLabel(message.created_at, Date.now())}
              </p>
            )}
            <MessageRow message={message} pair={pair} peerName={peerName} onOpenImage={openImage} />
          </Fragment>
        )
      })}
      {photoIndex !== null && (
        <ImageLightbox images={photos} startIndex={photoIndex} onClose={() => setPhotoIndex(null)} />
      )}
    </div>
  )
}

function BubblesPlaceholder() {
  return (
    <div className="grid gap-3">
      <Skeleton className="h-10 w-1/2 rounded-lg" />
      <Skeleton className="h-16 w-2/3 justify-self-end rounded-lg" />
      <Skeleton className="h-10 w-3/5 rounded-lg" />
    </div>
  )
}
