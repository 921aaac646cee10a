import type { TestBackend } from './start-test-backend.ts'

export interface SentMail {
  to: string
  subject: string
  text: string
  links: string[]
}

/** Returns the mails to one recipient, newest first. */
export async function readOutbox(backend: Pick<TestBackend, 'url'>, to: string): Promise<SentMail[]> {
  const answer = await fetch(`${backend.url}/outbox.json?to=${encodeURIComponent(to)}`)
  return (await answer.json()) as SentMail[]
}

/** Opens a link as a browser does. Returns the page to which it redirects, and the values in the fragment. */
export async function openLink(link: string) {
  const answer = await fetch(link, { redirect: 'manual' })
  const target = new URL(answer.headers.get('location')!)
  const fragment = Object.fromEntries(new URLSearchParams(target.hash.slice(1)))
  return { page: target.href.split('#')[0], fragment }
}
