import { StartClient } from '@tanstack/react-start/client'
import { StrictMode, startTransition } from 'react'
import { hydrateRoot } from 'react-dom/client'
import { takeUpAuthLink } from '@/lib/accounts/auth/auth-link'
import { loadDiagnostics } from '@/lib/app/diagnostics/diagnostics'
import { installChunkAutoReload } from '@/lib/app/shell/chunk-recovery'
import { ignoreStrayPresses } from '@/lib/app/shell/stray-presses'

// Runs before hydration: if the first page's code can't be loaded, the root component may never mount.
installChunkAutoReload()
takeUpAuthLink()
ignoreStrayPresses()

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
