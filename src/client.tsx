import { StartClient } from '@tanstack/react-start/client'
import { StrictMode, startTransition } from 'react'
import { hydrateRoot } from 'react-dom/client'
import { loadDiagnostics } from '@/lib/diagnostics/diagnostics'
import { installChunkAutoReload } from '@/lib/shell/chunk-recovery'

// Before anything mounts: when the module of the first page is gone, the root may never get to it.
installChunkAutoReload()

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
