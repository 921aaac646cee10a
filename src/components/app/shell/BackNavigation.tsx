import { useRouter } from '@tanstack/react-router'
import type { ReactNode } from 'react'
import { safeDecodedFrom } from '@/lib/app/router/same-site-path'

type BackButtonProps = {
  /** The page that is always a sensible way back. */
  fallback: string
  className?: string
  children: ReactNode
  ariaLabel?: string
}

/** Opens a known page as a new entry: popping the history would leave the site for whoever came by a shared link. */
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

/** Goes back to the list that `fromValue` names, when that is a page of this site, else to the fallback. */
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
