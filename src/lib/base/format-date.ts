const dateAndTime = new Intl.DateTimeFormat('en-PH', { dateStyle: 'medium', timeStyle: 'short' })
const shortDate = new Intl.DateTimeFormat('en-PH', { dateStyle: 'short' })

// These two are in the viewer's own time zone, so they belong on pages that only the browser renders.

/** "Dec 26, 2026, 10:48 AM" */
export const formatDateTime = (timestamp: string | number) => dateAndTime.format(new Date(timestamp))

/** "12/26/26" */
export const formatShortDate = (timestamp: string) => shortDate.format(new Date(timestamp))

// These two are in the marketplace's time zone, so that server and browser render the same day.
const timeZone = 'Asia/Manila'
const mediumDate = new Intl.DateTimeFormat('en-US', { dateStyle: 'medium', timeZone })
const dayOfYear = new Intl.DateTimeFormat('en-US', { month: 'short', day: 'numeric', timeZone })

/** "Dec 26, 2026" */
export const formatDate = (timestamp: string | null) =>
  timestamp ? mediumDate.format(new Date(timestamp)) : ''

/** "Dec 26" */
export const formatDay = (timestamp: string | null) =>
  timestamp ? dayOfYear.format(new Date(timestamp)) : ''
