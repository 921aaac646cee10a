const dateAndTime = new Intl.DateTimeFormat('en-PH', { dateStyle: 'medium', timeStyle: 'short' })
const shortDate = new Intl.DateTimeFormat('en-PH', { dateStyle: 'short' })
const mediumDate = new Intl.DateTimeFormat('en-US', { dateStyle: 'medium' })

// All are in the viewer's own time zone, so they belong on pages that only the browser draws.

/** "Dec 26, 2026, 10:48 AM" */
export const formatDateTime = (timestamp: string | number) => dateAndTime.format(new Date(timestamp))

/** "12/26/26" */
export const formatShortDate = (timestamp: string) => shortDate.format(new Date(timestamp))

/** "Dec 26, 2026" */
export const formatDate = (timestamp: string) => mediumDate.format(new Date(timestamp))
