type Message = { sender_id: string; created_at: string }

/**
 * Of the days (in UTC) on which the viewer wrote, returns the percentage with a reply; `null` if they never
 * wrote. After several days without a reply, the next one counts only for the latest. `messages` are those of
 * the pair, the oldest first.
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
