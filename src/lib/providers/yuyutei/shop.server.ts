import { CANONICAL_SITE_URL } from '@/lib/app/site'
import { requestProvider } from '@/lib/providers/request-provider.server'
import { resolveUrl } from '@/lib/yuyutei-shared'

const PAGE_TIMEOUT_MS = 25_000
const MAX_REDIRECTS = 20
const REDIRECT_STATUSES = [301, 302, 303, 307, 308]

export const shopOrigin = () => new URL(process.env.YUYUTEI_ORIGIN || 'https://yuyu-tei.jp').origin

const shopHost = () => new URL(shopOrigin()).hostname.replace(/^www\./, '')

/**
 * Returns whether a URL belongs to the shop. Its host name works with and without its hyphen, and with and
 * without "www".
 */
export function isAllowedYuyuteiUrl(address: string): boolean {
  const url = URL.parse(address)
  if (url?.protocol !== 'http:' && url?.protocol !== 'https:') return false
  const names = [shopHost(), shopHost().replaceAll('-', '')]
  return names.some((name) => url.hostname === name || url.hostname === `www.${name}`)
}

export function assertShopUrl(address: string) {
  if (!isAllowedYuyuteiUrl(address)) throw new Error(`Only ${shopHost()} URLs are allowed.`)
}

/** Fetches a whole page of the shop, or throws. Redirects are only followed within the shop. */
export async function fetchYuyuteiPage(url: string, timeoutMs = PAGE_TIMEOUT_MS): Promise<string> {
  let address = url
  let timeLeft = timeoutMs
  for (let redirects = 0; redirects <= MAX_REDIRECTS; redirects++) {
    assertShopUrl(address)
    const answer = await requestProvider(whereToAsk(address), {
      headers: {
        'User-Agent': `Mozilla/5.0 (compatible; HolvaneYuyuteiSync/1.0; +${CANONICAL_SITE_URL})`,
        Accept: 'text/html,application/xhtml+xml',
      },
      followsRedirects: false,
      timeoutMs: timeLeft,
    })
    const next =
      REDIRECT_STATUSES.includes(answer.status) && resolveUrl(address, answer.headers.get('location'))
    if (!next) {
      if (!answer.ok) throw new Error(`Upstream responded ${answer.status}`)
      if (answer.isCut) throw new Error('The page broke off before its end')
      return answer.text
    }
    address = next
    timeLeft = Math.max(1, timeLeft - answer.latencyMs)
  }
  throw new Error('Upstream redirected too often')
}

/** Returns the URL to request, which may be that of a mock. Prices are stored under the shop's own URL. */
function whereToAsk(address: string): string {
  const mock = process.env.YUYUTEI_MOCK_URL
  const { pathname, search } = new URL(address)
  return mock ? mock + pathname + search : address
}
