import { format } from 'date-fns'

/** "Mar 5, 2025", in the viewer's own time zone. */
export const formatDay = (timestamp: string) => format(timestamp, 'MMM d, yyyy')
