import { HeadContent, Scripts } from '@tanstack/react-router'
import type { ReactNode } from 'react'
import { BOOT_LOADER_CLEANUP, EARLY_BG_CSS } from '@/lib/app/shell/boot-loader'
import { KEEP_EARLY_SUBMIT } from '@/lib/app/shell/early-submit'
import { FORGET_FAILED_PRELOADS } from '@/lib/app/shell/failed-preloads'

const EARLY_SCRIPTS = FORGET_FAILED_PRELOADS + BOOT_LOADER_CLEANUP + KEEP_EARLY_SUBMIT
const dark = { backgroundColor: '#16181f', colorScheme: 'dark' }

/**
 * The HTML document. Its inline styles make the first paint dark, before any stylesheet or script has loaded.
 */
export function RootShell({ children }: { children: ReactNode }) {
  return (
    <html lang="en" className="dark" style={dark}>
      <head>
        {/* biome-ignore lint/security/noDangerouslySetInnerHtml: our own constant */}
        <style dangerouslySetInnerHTML={{ __html: EARLY_BG_CSS }} />
        <HeadContent />
      </head>
      <body style={{ backgroundColor: dark.backgroundColor }}>
        {/* biome-ignore lint/security/noDangerouslySetInnerHtml: our own constants */}
        <script dangerouslySetInnerHTML={{ __html: EARLY_SCRIPTS }} />
        {children}
        <Scripts />
      </body>
    </html>
  )
}
