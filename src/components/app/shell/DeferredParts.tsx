import { type ComponentType, lazy, Suspense } from 'react'
import { diagnostics } from '@/lib/app/diagnostics/diagnostics'
import { isNativePlatform } from '@/lib/app/native/bridge'
import { useMounted } from '@/lib/base/use-mounted'

const InstallPrompt = deferred(async () => (await import('./InstallPrompt')).InstallPrompt)
const ServiceWorkerRegistrar = deferred(
  async () => (await import('./ServiceWorkerRegistrar')).ServiceWorkerRegistrar,
)
const NativeShellBridge = deferred(async () => (await import('./NativeShellBridge')).NativeShellBridge)
const LoadingDiagnosticsOverlay = deferred(
  async () => (await import('./LoadingDiagnosticsOverlay')).LoadingDiagnosticsOverlay,
)

/** What the page can do without until it is drawn. */
export function DeferredParts() {
  if (!useMounted()) return null
  return (
    <>
      <InstallPrompt />
      <ServiceWorkerRegistrar />
      {isNativePlatform() && <NativeShellBridge />}
      {diagnostics && <LoadingDiagnosticsOverlay />}
    </>
  )
}

/** Drawn when its module has come. One that fails to load is left out: no page is worth losing over it. */
function deferred(load: () => Promise<ComponentType>): ComponentType {
  const Part = lazy(async () => ({ default: await load().catch(() => () => null) }))
  return () => (
    <Suspense>
      <Part />
    </Suspense>
  )
}
