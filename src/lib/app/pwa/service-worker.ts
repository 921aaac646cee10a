import { diagnostics } from '@/lib/app/diagnostics/diagnostics'
import { isNativePlatform } from '@/lib/app/native/bridge'
import { PREVIEW_HOSTS } from '@/lib/app/site'

export function isInIframe(): boolean {
  try {
    return window.self !== window.top
  } catch {
    return true
  }
}

export function isPreviewHost(host = window.location.hostname): boolean {
  return PREVIEW_HOSTS.some((part) => host.includes(part))
}

/**
 * Registers the service worker that receives push messages, and returns a function that stops watching it.
 *
 * The phone shell needs no worker, because it receives the messages itself. In a frame or on a preview host,
 * a worker would outlive the page. In all these cases, this removes earlier workers instead.
 */
export function startServiceWorker(): () => void {
  if (!('serviceWorker' in navigator)) return () => {}
  const { serviceWorker } = navigator
  diagnostics?.recordServiceWorkerController(Boolean(serviceWorker.controller))
  const onChange = () => diagnostics?.recordServiceWorkerControllerChange()
  serviceWorker.addEventListener('controllerchange', onChange)

  if (isNativePlatform() || isInIframe() || isPreviewHost()) void removeRegistrations()
  else if (document.readyState === 'complete') void register()
  else window.addEventListener('load', register, { once: true })

  return () => serviceWorker.removeEventListener('controllerchange', onChange)
}

async function register() {
  try {
    const registration = await navigator.serviceWorker.register('/sw.js', { scope: '/' })
    if (diagnostics) watchInstallation(registration, diagnostics)
  } catch (error) {
    console.warn('SW registration failed:', error)
  }
}

async function removeRegistrations() {
  const registrations = await navigator.serviceWorker.getRegistrations()
  await Promise.all(registrations.map((registration) => registration.unregister()))
}

function watchInstallation(
  registration: ServiceWorkerRegistration,
  reports: NonNullable<typeof diagnostics>,
) {
  const watchInstalling = () => {
    if (!registration.installing) return
    reports.recordServiceWorkerInstallingStateChange()
    registration.installing.addEventListener('statechange', reports.recordServiceWorkerInstallingStateChange)
  }
  reports.recordServiceWorkerController(Boolean(navigator.serviceWorker.controller))
  watchInstalling()
  registration.addEventListener('updatefound', () => {
    reports.recordServiceWorkerUpdateFound()
    watchInstalling()
  })
}
