/**
 * Google sign-in through the hosting platform's broker.
 *
 * The broker is a page that takes `redirect_uri` and redirects back there with the session in the fragment,
 * where the auth client finds it. A page that must stay open, or that is in a frame, where Google refuses to
 * load, opens the broker in a popup with `response_mode=web_message` and receives one message of the type
 * "brenvik:oauth" with `tokens` or `error`.
 */
export type BrokerResponse =
  { redirected: true } | { error: Error } | { tokens: { access_token: string; refresh_token: string } }

const BROKER: string = import.meta.env.VITE_OAUTH_BROKER_URL

/** Whether the site offers Google sign-in, which needs a broker. */
export const hasGoogleSignIn = Boolean(BROKER)

export async function signInWithBroker(
  provider: 'google',
  options: { redirect_uri: string; keepsPage?: boolean },
): Promise<BrokerResponse> {
  const url = new URL(`${BROKER}/${provider}`)
  url.searchParams.set('redirect_uri', options.redirect_uri)
  if (window.self === window.top && !options.keepsPage) {
    window.location.assign(url)
    return { redirected: true }
  }

  url.searchParams.set('response_mode', 'web_message')
  const popup = window.open(url, 'brenvik-oauth', 'popup,width=480,height=680')
  if (!popup) return { error: new Error('Please allow the sign-in window to open, then try again.') }
  return waitForMessage(popup, url.origin)
}

function waitForMessage(popup: Window, brokerOrigin: string): Promise<BrokerResponse> {
  return new Promise((resolve) => {
    const finish = (answer: BrokerResponse) => {
      window.removeEventListener('message', onMessage)
      clearInterval(watch)
      resolve(answer)
    }
    const onMessage = ({ source, origin, data }: MessageEvent) => {
      if (source !== popup || origin !== brokerOrigin || data?.type !== 'brenvik:oauth') return
      finish(data.tokens ? { tokens: data.tokens } : { error: new Error(data.error ?? '') })
    }
    window.addEventListener('message', onMessage)
    // A closed popup sends no event, so this polls. Its message may still arrive shortly after it has closed.
    const watch = setInterval(() => {
      if (!popup.closed) return
      clearInterval(watch)
      setTimeout(() => finish({ error: new Error('Google sign-in was cancelled.') }), 500)
    }, 500)
  })
}
