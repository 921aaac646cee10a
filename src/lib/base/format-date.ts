/**
 * Returns a formatter in the marketplace's time zone, wherever it runs: server and browser render the same
 * text, and both parties of a deal read the same hour.
 */
export function dateFormat(options: Intl.DateTimeFormatOptions) {
  const format = new Intl.DateTimeFormat('en-US', { ...options, timeZone: 'Asia/Manila' })
  return (time: string | number | Date | null) => (time === null ? '' : format.format(new Date(time)))
}

/** "Dec 26, 2026, 10:48 AM" */
export const formatDateTime = dateFormat({ dateStyle: 'medium', timeStyle: 'short' })

/** "Dec 26, 2026" */
export const formatDate = dateFormat({ dateStyle: 'medium' })

/** "12/26/26" */
export const formatShortDate = dateFormat({ dateStyle: 'short' })

/** "Dec 26" */
export const formatDay = dateFormat({ month: 'short', day: 'numeric' })

/** "10:48 AM" */
export const formatTime = dateFormat({ timeStyle: 'short' })

/** "10:48:03 AM" */
export const formatExactTime = dateFormat({ timeStyle: 'medium' })
