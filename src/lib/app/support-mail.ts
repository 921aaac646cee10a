import { SUPPORT_EMAIL } from './site'

/** Returns a link that opens a mail to the support team in the visitor's own mail app. */
export function supportMailLink({ subject, body }: { subject?: string; body?: string } = {}): string {
  const fields = Object.entries({ subject, body }).flatMap(([name, text]) =>
    text ? `${name}=${encodeURIComponent(text)}` : [],
  )
  return `mailto:${SUPPORT_EMAIL}${fields.length > 0 ? `?${fields.join('&')}` : ''}`
}
