/*
 * Puts a heading around the feed, which gets no limit here and so appears in its long, scrolling
 * form.
 */
import { BackLink } from '@/components/ui/back-link'
import { LiveActivityFeed } from './LiveActivityFeed'

export function ActivityPage() {
  return (
    <>
      <BackLink to="/">Back to home</BackLink>
      <h1 className="mt-3">Live Market Activity</h1>
      <p className="mt-1 text-ink-soft">
        Every new listing, sale, bid, and LF request across the marketplace — newest first.
      </p>
      <LiveActivityFeed />
    </>
  )
}
