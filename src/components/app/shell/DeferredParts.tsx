import { useState } from 'react'
import { lazyOverlay } from '@/components/ui/lazy-part'
import { hasOfferedSession } from '@/lib/accounts/auth/offered-session'
import { closeSignInRequest, useSignInRequest } from '@/lib/accounts/auth/sign-in-request'
import { diagnostics } from '@/lib/app/diagnostics/diagnostics'
import { isNativePlatform } from '@/lib/app/native/bridge'
import { useMounted } from '@/lib/base/use-mounted'
import { deferred } from './deferred'

const InstallPrompt = deferred(async () => (await import('./InstallPrompt')).InstallPrompt)
const ServiceWorkerRegistrar = deferred(
  async () => (await import('./ServiceWorkerRegistrar')).ServiceWorkerRegistrar,
)
const NativeShellBridge = deferred(async () => (await import('./NativeShellBridge')).NativeShellBridge)
const LoadingDiagnosticsOverlay = deferred(
  async () => (await import('./LoadingDiagnosticsOverlay')).LoadingDiagnosticsOverlay,
)
const SwitchAccountDialog = deferred(
  async () => (await import('@/components/accounts/auth/SwitchAccountDialog')).SwitchAccountDialog,
)
const SignInDialog = lazyOverlay(() => import('@/components/accounts/auth/SignInDialog'), 'SignInDialog')

/** Parts that no page needs at first. They are only rendered after hydration. */
export function DeferredParts() {
  const signInRequest = useSignInRequest()
  const [isOffered] = useState(hasOfferedSession)
  if (!useMounted()) return null
  return (
    <>
      {signInRequest && <SignInDialog onClose={closeSignInRequest} />}
      {isOffered && <SwitchAccountDialog />}
      <InstallPrompt />
      <ServiceWorkerRegistrar />
      {isNativePlatform() && <NativeShellBridge />}
      {diagnostics && <LoadingDiagnosticsOverlay />}
    </>
  )
}
