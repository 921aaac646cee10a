/** HTML that the tag `html` inserts as it is. All other values are escaped. */
export class Html {
  readonly source: string
  constructor(source: string) {
    this.source = source
  }
}

type Insertion = string | number | Html | Html[]

export function html(parts: TemplateStringsArray, ...values: Insertion[]): Html {
  return new Html(String.raw({ raw: parts }, ...values.map(render)))
}

function render(value: Insertion): string {
  if (Array.isArray(value)) return value.map(render).join('')
  if (value instanceof Html) return value.source
  return String(value).replace(/[&<>"']/g, (char) => `&#${char.charCodeAt(0)};`)
}

const STYLE = new Html(`
  :root { color-scheme: dark }
  * { box-sizing: border-box }
  body { margin: 0 auto; max-width: 46rem; padding: 20px 16px 60px; background: #16181f; color: #f7f6f3;
    font: 400 15px/1.5 "Inter Variable", system-ui, sans-serif }
  h1 { font: 700 24px/1.2 "Sora Variable", system-ui, sans-serif; margin: 12px 0 2px }
  h2 { font: 600 17px/1.3 "Sora Variable", system-ui, sans-serif; margin: 0; overflow-wrap: anywhere }
  p { color: #b6bac6; margin: 6px 0 14px }
  a { color: #d4af37; overflow-wrap: anywhere }
  :focus-visible { outline: 2px solid #d4af37; outline-offset: 2px }
  article { background: #1e212a; border-radius: 12px; padding: 14px 16px; margin-top: 12px }
  small { color: #9095a4; font-size: 13px; overflow-wrap: anywhere }
  pre { white-space: pre-wrap; overflow-wrap: anywhere; color: #b6bac6; font: inherit }
  summary { cursor: pointer; min-height: 44px; line-height: 44px; color: #b6bac6 }
  iframe { width: 100%; height: 32rem; border: 0; border-radius: 8px; background: #fff }
  label { display: block; font-weight: 600; font-size: 13px; margin-top: 12px }
  input { width: 100%; height: 48px; margin-top: 6px; padding: 0 14px; border-radius: 12px;
    border: 1px solid #323744; background: #16181f; color: inherit; font: 400 16px system-ui, sans-serif }
  button, .button { display: block; width: 100%; min-height: 48px; margin-top: 12px; padding: 13px 14px;
    border: 0; border-radius: 12px; background: #272b36; color: #f7f6f3; font: 600 15px/1.4 system-ui, sans-serif;
    text-align: left; text-decoration: none; cursor: pointer }
  .main { background: #d4af37; color: #14130c; text-align: center }
  .quiet { background: none; color: #b6bac6; text-align: center }
`)

/** Returns a page of the platform. Its security policy blocks all scripts except `script`. */
export function htmlPage(title: string, body: Html, script?: string): Response {
  const nonce = crypto.randomUUID()
  const page = html`<!doctype html>
<html lang="en">
<head>
<meta charset="utf-8">
<meta name="viewport" content="width=device-width, initial-scale=1">
<title>${title}</title>
<style>${STYLE}</style>
</head>
<body>
${body}
${script ? new Html(`<script nonce="${nonce}">${script}</script>`) : ''}
</body>
</html>`
  return new Response(page.source, {
    headers: {
      'content-type': 'text/html; charset=utf-8',
      'content-security-policy': [
        "default-src 'none'",
        "style-src 'unsafe-inline'",
        'img-src http: https: data:',
        "frame-ancestors 'none'",
        "base-uri 'none'",
        `script-src 'nonce-${nonce}'`,
      ].join('; '),
      'x-content-type-options': 'nosniff',
      'referrer-policy': 'same-origin',
      'cache-control': 'no-store',
    },
  })
}
