import { useRouter } from '@tanstack/react-router'
import type { ReactNode } from 'react'
import { safeDecodedFrom } from '@/lib/app/router/same-site-path'

type BackButtonProps = {
  /** The URL of the parent page. `ContextBackButton` opens it only if there is no valid `from`. */
  fallback: string
  className?: string
  children: ReactNode
  ariaLabel?: string
}

/**
 * Returns a function that opens the fallback as a new history entry. Going back in the history instead would
 * leave the site for visitors who came by a shared link.
 */
export function useParentNav(fallback: string): () => void {
  const router = useRouter()
  return () => {
    try {
      router.history.push(fallback)
    } catch {
      window.location.assign(fallback)
    }
  }
}

/**
 * Returns a function that opens the page in `fromValue`, by default the URL's `from`. If that isn't a page of
 * this site, it opens the fallback.
 */
export function useContextBack(fallback: string, fromValue?: string): () => void {
  const router = useRouter()
  const openParent = useParentNav(fallback)
  return () => {
    const from = safeDecodedFrom(fromValue ?? new URLSearchParams(window.location.search).get('from'))
    if (!from) return openParent()
    try {
      router.history.push(from)
    } catch {
      openParent()
    }
  }
}

export function ParentLink({ fallback, className, children, ariaLabel }: BackButtonProps) {
  return (
    <button type="button" className={className} aria-label={ariaLabel} onClick={useParentNav(fallback)}>
      {children}
    </button>
  )
}

export const SafeBackLink = ParentLink

export function ContextBackButton({
  fallback,
  from,
  className,
  children,
  ariaLabel,
}: BackButtonProps & { from?: string }) {
  return (
    <button
      type="button"
      className={className}
      aria-label={ariaLabel}
      onClick={useContextBack(fallback, from)}
    >
      {children}
    </button>
  )
}
