const dateAndTime = new Intl.DateTimeFormat('en-PH', { dateStyle: 'medium', timeStyle: 'short' })

/** In the viewer's own time zone. */
export const formatEditTime = (timestamp: string) => dateAndTime.format(new Date(timestamp))
