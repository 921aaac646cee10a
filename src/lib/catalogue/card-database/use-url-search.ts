import { useNavigate, useRouterState, useSearch } from '@tanstack/react-router'
import { useUrlText } from '@/lib/discovery/browse/use-url-text'
import type { UrlSearch } from './arrange-set'

/**
 * Returns the page's search parameters, as validated by its route, and a function that changes some of them.
 * A change keeps the other parameters and the scroll position.
 */
export function useUrlSearch({ replace = true } = {}) {
  const address = useSearch({ strict: false }) as UrlSearch
  const navigate = useNavigate()
  function change(changes: UrlSearch) {
    const search = (current: object) => ({ ...current, ...changes })
    navigate({ to: '.', search: search as never, replace, resetScroll: false })
  }
  return { address, change }
}

type BoxOptions = { letterCase?: 'lower' | 'upper'; delay?: number; replace?: boolean }

/** State of a text box whose trimmed text is saved in a search parameter. Spread `box` into the input. */
export function useUrlTextBox(key: string, { letterCase, delay, replace }: BoxOptions = {}) {
  const { address, change } = useUrlSearch({ replace })
  const inCase = (text: string) =>
    letterCase === 'lower' ? text.toLowerCase() : letterCase === 'upper' ? text.toUpperCase() : text
  const clean = (text: string) => inCase(text.trim())
  const stored = address[key] ?? ''
  const [typed, setTyped] = useUrlText(stored, (text) => change({ [key]: text || undefined }), {
    delay,
    clean,
  })
  return {
    text: clean(stored),
    box: {
      // Keeps a trailing space. Otherwise, a pause between two words would join them.
      value: clean(typed) === stored ? inCase(typed) : typed,
      onValueChange: setTyped,
      maxLength: 120,
      autoCapitalize: letterCase === 'upper' ? 'characters' : 'none',
    },
  }
}

/** Card routes reject a longer `from` parameter. */
const MAX_FROM_LENGTH = 1000

/**
 * Returns the URL of the page on the screen, even while the next one loads. Links pass it on as `from`, so
 * that the next page can link back.
 */
export function useOwnUrl(): string {
  return useRouterState({
    select: ({ resolvedLocation, location }) => {
      const { href, pathname } = resolvedLocation ?? location
      return href.length > MAX_FROM_LENGTH ? pathname : href
    },
  })
}
