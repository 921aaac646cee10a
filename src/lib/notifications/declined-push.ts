import { browserList } from '@/lib/base/browser-store'

const store = browserList('holvane:push-declined', (id): id is string => typeof id === 'string')

/**
 * Whether this member has switched push off in this browser. If so, the browser must not subscribe on its
 * own.
 */
export const hasDeclinedPush = (userId: string) => store.read().includes(userId)

export function rememberDeclinedPush(userId: string, hasDeclined: boolean) {
  const others = store.read().filter((id) => id !== userId)
  store.tryWrite(hasDeclined ? [...others, userId] : others)
}
