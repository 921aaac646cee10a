import { useEffect, useMemo, useSyncExternalStore } from 'react'

const STORAGE_KEY = 'hv.recently_viewed'
const CHANGED = 'recently-viewed-changed'
const MAX = 12

/** The ids of the listings that were opened in this browser, newest first; empty before hydration. */
export function useRecentlyViewed(): string[] {
  // Uses the saved text as the snapshot, because a newly parsed array would never equal the last one.
  const stored = useSyncExternalStore(subscribe, readStoredText, () => null)
  return useMemo(() => parseIds(stored), [stored])
}

export function useTrackRecentlyViewed(id: string): void {
  useEffect(() => {
    if (id) recordViewed(id)
  }, [id])
}

export function recordViewed(id: string): void {
  const others = parseIds(readStoredText()).filter((other) => other !== id)
  try {
    localStorage.setItem(STORAGE_KEY, JSON.stringify([id, ...others].slice(0, MAX)))
  } catch {
    return // The browser's storage is full or blocked.
  }
  window.dispatchEvent(new Event(CHANGED))
}

function subscribe(onChange: () => void) {
  window.addEventListener(CHANGED, onChange)
  window.addEventListener('storage', onChange)
  return () => {
    window.removeEventListener(CHANGED, onChange)
    window.removeEventListener('storage', onChange)
  }
}

function readStoredText(): string | null {
  try {
    return localStorage.getItem(STORAGE_KEY)
  } catch {
    return null
  }
}

function parseIds(stored: string | null): string[] {
  try {
    const ids: unknown = JSON.parse(stored ?? '[]')
    return Array.isArray(ids) && ids.every((id) => typeof id === 'string') ? ids : []
  } catch {
    return []
  }
}
