/** The message of the database's error when the monthly limit is reached. */
export const MONTHLY_LIMIT_REACHED = 'MONTHLY_LIMIT_REACHED'

export const USER_IMAGE_PROCESSING_MESSAGE =
  'We had trouble processing one of your images. Please try retaking the image.'
export const USER_ANALYSIS_RETRY_MESSAGE = "We couldn't complete the scan right now. Please try again."

/** Returns the message for the user. All error codes of the photo preparation result in the same message. */
export function friendlyPregradeErrorMessage(message: string): string {
  if (/monthly_limit_reached/i.test(message)) return message
  const isAboutImage = /trouble processing|decode|image|read_failed|invalid|canvas|unclear/i.test(message)
  return isAboutImage ? USER_IMAGE_PROCESSING_MESSAGE : message
}
