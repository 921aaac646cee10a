import { StartClient } from '@tanstack/react-start/client'
import { StrictMode, startTransition } from 'react'
import { hydrateRoot } from 'react-dom/client'
import { takeUpAuthLink } from '@/lib/auth/auth-link'
import { loadDiagnostics } from '@/lib/diagnostics/diagnostics'
import { installChunkAutoReload } from '@/lib/shell/chunk-recovery'

// Before anything mounts: when the module of the first page is gone, the root may never get to it.
installChunkAutoReload()
takeUpAuthLink()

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
