/*
 * Starts the app in the browser. The page-wide handlers are installed first, synchronously, and
 * the HTML from the server becomes interactive only once `loadDiagnostics` has resolved.
 */
import { StartClient } from '@tanstack/react-start/client'
import { StrictMode, startTransition } from 'react'
import { hydrateRoot } from 'react-dom/client'
import { consumeAuthLink } from '@/lib/accounts/auth/auth-link'
import { loadDiagnostics } from '@/lib/app/diagnostics/diagnostics'
import { ignoreAccidentalTaps } from '@/lib/app/shell/accidental-taps'
import { installChunkAutoReload } from '@/lib/app/shell/chunk-recovery'
import { keepTextOutOfNumberFields } from '@/lib/app/shell/number-fields'
import { surviveTranslation } from '@/lib/app/shell/page-translation'

// Runs before hydration: if the first page's code can't be loaded, the root component may never mount.
installChunkAutoReload()
consumeAuthLink()
ignoreAccidentalTaps()
keepTextOutOfNumberFields()
surviveTranslation()

// As a transition, hydration can be interrupted, so the browser can handle input in between. React
// takes over the whole `document`, not a container element.
loadDiagnostics().then(() =>
  startTransition(() => {
    hydrateRoot(
      document,
      <StrictMode>
        <StartClient />
      </StrictMode>,
    )
  }),
)
