type Message = { sender_id: string; created_at: string }

/**
 * Of the days (in UTC) on which the viewer wrote, the percentage that got an answer; nothing if they never wrote.
 * One answer settles only the latest of several open days. The messages of the pair come oldest first.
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
