export const SITE_NAME = 'Holvane Marketplace'

/** The site's domain without "www". */
export const ROOT_DOMAIN =
  process.env.ROOT_DOMAIN ||
  URL.parse(process.env.SITE_URL ?? '')?.hostname.replace(/^www\./, '') ||
  'holvane.test'
export const FROM_DOMAIN = `www.${ROOT_DOMAIN}`
/** The platform's mail service must accept this as a sending domain. */
export const SENDER_DOMAIN = `notify.${FROM_DOMAIN}`
export const FROM_ADDRESS = `${SITE_NAME} <noreply@${FROM_DOMAIN}>`

export const SAMPLE_PROJECT_URL = `https://${ROOT_DOMAIN}`
export const SAMPLE_EMAIL = 'collector@example.com'
