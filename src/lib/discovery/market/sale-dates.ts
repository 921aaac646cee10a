// In the marketplace's own time zone, so that server and browser write the same day.
const timeZone = 'Asia/Manila'
const fullDate = new Intl.DateTimeFormat('en-US', { dateStyle: 'medium', timeZone })
const dayOfYear = new Intl.DateTimeFormat('en-US', { month: 'short', day: 'numeric', timeZone })

/** "Dec 26, 2026" */
export const formatSaleDate = (time: string | null) => (time ? fullDate.format(new Date(time)) : '')

/** "Dec 26" */
export const formatSaleDay = (time: string | null) => (time ? dayOfYear.format(new Date(time)) : '')
