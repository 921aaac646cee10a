import { globSync } from 'node:fs'
import { readBaseUrl } from '../local-backend/settings.ts'
import manifest from '../package.json' with { type: 'json' }

/** Packages of the phone shell's bridge have this scope. The push diagnostics list them, and no others. */
const SHELL_SCOPE = '@native-bridge/'

/**
 * Returns the settings of the deployment that are built into the app, as `import.meta.env.VITE_…`. Browsers
 * can read them, so secrets never belong here.
 */
export function readBuildSettings({ env } = process): Record<string, string> {
  const siteUrl = readBaseUrl('SITE_URL', env) || `http://localhost:${env.PORT || 3000}`
  return {
    VITE_SUPABASE_URL: env.SUPABASE_URL || '',
    VITE_SUPABASE_PUBLISHABLE_KEY: env.SUPABASE_PUBLISHABLE_KEY || '',
    VITE_OAUTH_BROKER_URL: env.OAUTH_BROKER_URL || '',
    VITE_SITE_URL: siteUrl,
    VITE_SHARE_IMAGE_URL: env.SHARE_IMAGE_URL || `${siteUrl}/share.png`,
    VITE_SUPPORT_EMAIL: env.SUPPORT_EMAIL || 'support@holvane.test',
    VITE_ONE_PIECE_LOGO_URL: env.ONE_PIECE_LOGO_URL || '',
    VITE_GUNDAM_LOGO_URL: env.GUNDAM_LOGO_URL || '',
    VITE_GAME_LOGO_FILES: globSync('*.png', { cwd: 'public/game-logos' }).sort().join(),
    VITE_PUBLISHER_IMAGE_ORIGIN: env.PUBLISHER_IMAGE_ORIGIN || '',
    VITE_PREVIEW_HOSTS: env.PREVIEW_HOSTS || '',
    VITE_VAPID_PUBLIC_KEY: env.VAPID_PUBLIC_KEY || '',
    VITE_SHELL_PACKAGES: JSON.stringify(
      Object.fromEntries(
        Object.entries(manifest.dependencies).filter(([name]) => name.startsWith(SHELL_SCOPE)),
      ),
    ),
    VITE_BUILD_ID: env.BUILD_ID || '',
  }
}
