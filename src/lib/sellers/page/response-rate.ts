type Message = { sender_id: string; created_at: string }

/**
 * Returns the percentage of the days (in UTC) on which the viewer wrote and got a reply; `null` if they never
 * wrote. If they wrote on several days before a reply, only one of these days counts as answered. `messages`
 * are those between the two, oldest first.
 */
export function measureResponseRate(messages: readonly Message[], viewerId: string): number | null {
  const daysWritten = new Set<string>()
  let daysAnswered = 0
  let isWaiting = false
  for (const { sender_id, created_at } of messages) {
    const day = new Date(created_at).toISOString().slice(0, 10)
    if (sender_id !== viewerId) {
      if (isWaiting) daysAnswered++
      isWaiting = false
    } else if (!daysWritten.has(day)) {
      daysWritten.add(day)
      isWaiting = true
    }
  }
  return daysWritten.size > 0 ? Math.round((daysAnswered / daysWritten.size) * 100) : null
}
