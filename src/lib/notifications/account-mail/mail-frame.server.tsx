/*
 * Provides the shared look of the account mails: a page frame with header, content and footer, and
 * the parts that fill the content. A template passes its parts as children to `BrandLayout`, which
 * sets them between the fixed bands. The parts use no hooks, so they can be rendered to a string
 * on the server.
 */
import type { CSSProperties, ReactNode } from 'react'
import { ROOT_DOMAIN, SITE_NAME } from './mail-settings.server'

// Mail programs support neither style sheets nor modern layout: hence tables and styles on every element.

export const BRAND = {
  gold: '#D4AF37',
  darkGold: '#B8902C',
  dark: '#0F1115',
  text: '#1a1a1a',
  muted: '#6b6f76',
}

/**
 * Set once on the body, and replaced by a monospace font in `codeStyle`.
 */
const FONT = '-apple-system, "Segoe UI", Roboto, Helvetica, Arial, sans-serif'

/**
 * Uses `preview` twice: as the document title and as a hidden block that opens the body, where
 * many mail programs take the inbox preview from.
 */
export function BrandLayout({ preview, children }: { preview: string; children: ReactNode }) {
  // The table fills a narrow screen and stops at 560 pixels on a wide one. The footer's year is
  // read at each render, in the server's time zone.
  return (
    <html lang="en" dir="ltr">
      <head>
        <meta charSet="utf-8" />
        <meta name="viewport" content="width=device-width, initial-scale=1" />
        <title>{preview}</title>
      </head>
      <body style={{ margin: 0, backgroundColor: '#ffffff', fontFamily: FONT }}>
        <div data-skip-in-text="true" style={{ display: 'none', maxHeight: 0, overflow: 'hidden' }}>
          {preview}
        </div>
        <table role="presentation" align="center" width="100%" cellSpacing={0} style={{ maxWidth: 560 }}>
          <tbody>
            <Band style={{ padding: '28px 24px', backgroundColor: BRAND.dark, textAlign: 'center' }}>
              <div style={{ color: BRAND.gold, fontSize: 26, fontWeight: 700, letterSpacing: 6 }}>
                HOLVANE
              </div>
              <div
                style={{
                  marginTop: 4,
                  color: '#a3a7b0',
                  fontSize: 11,
                  letterSpacing: 3,
                  textTransform: 'uppercase',
                }}
              >
                Marketplace
              </div>
            </Band>
            <Band style={{ padding: '32px 24px 20px' }}>{children}</Band>
            <Band style={{ padding: 0 }}>
              <hr style={{ margin: 0, border: 'none', borderTop: '1px solid #e6e7ea' }} />
            </Band>
            <Band
              style={{
                padding: 20,
                backgroundColor: '#fafafa',
                color: BRAND.muted,
                fontSize: 12,
                textAlign: 'center',
              }}
            >
              {`© ${new Date().getFullYear()} ${SITE_NAME} · ${ROOT_DOMAIN}`}
            </Band>
          </tbody>
        </table>
      </body>
    </html>
  )
}

/**
 * A table row with a single cell. The style goes on the cell, because padding has no effect on a
 * row.
 */
function Band({ style, children }: { style: CSSProperties; children: ReactNode }) {
  return (
    <tr>
      <td style={style}>{children}</td>
    </tr>
  )
}

/**
 * Must stay an `h1`, the tag for which `renderMail` turns off capitals in the text version. React
 * adds "px" to the font size but not to the line height, which is a factor: 22 × 1.3 gives lines
 * of 28.6 pixels.
 */
export function Heading({ children }: { children: ReactNode }) {
  return <h1 style={{ margin: '0 0 16px', color: BRAND.text, fontSize: 22, lineHeight: 1.3 }}>{children}</h1>
}

/** Breaks long words: on a phone, an email address may be longer than a line. */
export function Paragraph({ children }: { children: ReactNode }) {
  const style = { margin: '0 0 16px', color: BRAND.text, fontSize: 15, lineHeight: 1.6 }
  return <p style={{ ...style, wordBreak: 'break-word' }}>{children}</p>
}

export function SmallPrint({ children }: { children: ReactNode }) {
  return <p style={{ margin: '0 0 12px', color: BRAND.muted, fontSize: 13, lineHeight: 1.5 }}>{children}</p>
}

/**
 * As an inline block, the link's vertical padding adds to the line's height instead of overlapping
 * the text around it.
 */
const buttonStyle: CSSProperties = {
  display: 'inline-block',
  padding: '14px 32px',
  borderRadius: 10,
  backgroundColor: BRAND.gold,
  color: BRAND.dark,
  fontSize: 15,
  fontWeight: 700,
  textDecoration: 'none',
}

/**
 * Without a `url`, React omits the `href`: the button still shows but leads nowhere.
 */
export function LinkButton({ url, children }: { url?: string; children: ReactNode }) {
  return (
    <p style={{ margin: '28px 0', textAlign: 'center' }}>
      <a href={url} style={buttonStyle}>
        {children}
      </a>
    </p>
  )
}

/**
 * Shows the address itself as the link's text. It may break at any character, since a long URL has
 * no spaces to wrap at.
 */
export function LinkToCopy({ url }: { url?: string }) {
  return (
    <SmallPrint>
      If the button doesn't work, copy and paste this link into your browser:
      <br />
      <a href={url} style={{ color: BRAND.darkGold, textDecoration: 'underline', wordBreak: 'break-all' }}>
        {url}
      </a>
    </SmallPrint>
  )
}

/**
 * The type annotation is needed: without it, `textAlign` would be inferred as any string, which
 * the `style` prop doesn't accept.
 */
const codeStyle: CSSProperties = {
  margin: '24px 0',
  padding: 18,
  border: `1px solid ${BRAND.gold}`,
  borderRadius: 10,
  backgroundColor: '#fff8e1',
  color: BRAND.dark,
  fontFamily: 'Menlo, Consolas, monospace',
  fontSize: 30,
  fontWeight: 700,
  letterSpacing: 8,
  textAlign: 'center',
}

/**
 * The gaps between the characters are styling, not spaces, so a copied "482913" stays in one
 * piece.
 */
export function Code({ children }: { children: ReactNode }) {
  return <p style={codeStyle}>{children}</p>
}
