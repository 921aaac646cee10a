import { useNavigate, useRouterState, useSearch } from '@tanstack/react-router'
import { useAddressText } from '@/lib/discovery/browse/use-address-text'
import type { Address } from './arrange-set'

/** The search keys of the open page, which its route has checked. A change keeps the other keys and the place. */
export function useAddress({ replace = true } = {}) {
  const address = useSearch({ strict: false }) as Address
  const navigate = useNavigate()
  function change(changes: Address) {
    const search = (current: object) => ({ ...current, ...changes })
    navigate({ to: '.', search: search as never, replace, resetScroll: false })
  }
  return { address, change }
}

type BoxOptions = { letterCase?: 'lower' | 'upper'; delay?: number; replace?: boolean }

/** A text box whose trimmed text lives under one key of the address. Spread `box` into the input. */
export function useAddressBox(key: string, { letterCase, delay, replace }: BoxOptions = {}) {
  const { address, change } = useAddress({ replace })
  const inCase = (text: string) =>
    letterCase === 'lower' ? text.toLowerCase() : letterCase === 'upper' ? text.toUpperCase() : text
  const clean = (text: string) => inCase(text.trim())
  const stored = address[key] ?? ''
  const [typed, setTyped] = useAddressText(stored, (text) => change({ [key]: text || undefined }), {
    delay,
    clean,
  })
  return {
    text: clean(stored),
    box: {
      // A blank at the end stays: whoever pauses between two words must not find them joined.
      value: clean(typed) === stored ? inCase(typed) : typed,
      onValueChange: setTyped,
      maxLength: 120,
      autoCapitalize: letterCase === 'upper' ? 'characters' : 'none',
    },
  }
}

/** The routes of cards refuse a longer `from`. */
const MAX_FROM_LENGTH = 1000

/** The address of the page on the screen, for links that lead back to it. It holds while the next page loads. */
export function useOwnAddress(): string {
  return useRouterState({
    select: ({ resolvedLocation, location }) => {
      const { href, pathname } = resolvedLocation ?? location
      return href.length > MAX_FROM_LENGTH ? pathname : href
    },
  })
}
