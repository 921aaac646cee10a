import { useRouter } from '@tanstack/react-router'
import { memberSignal } from '@/lib/accounts/auth/member-signal'

/**
 * For operations that take a while: call the returned function when the user starts one. Its signal aborts
 * when they go to another page or are signed out. After that, nothing may be saved any more, and no
 * navigation may take them away from where they are:
 *
 *     const post = useMutation({
 *       mutationFn: (signal: AbortSignal) => uploadAndStore(values, signal),
 *       onSuccess: async (id, signal) => {
 *         if (!signal.aborted) await navigate({ to: '/lf/$id', params: { id } })
 *       },
 *     })
 *     post.mutate(pageSignal())
 *
 * If there is nothing to abort, `onMutate: pageSignal` also passes it to `onSuccess`.
 */
export function usePageSignal(): () => AbortSignal {
  const router = useRouter()
  return () => {
    const visit = new AbortController()
    // Not on unmount: the old page stays until the new one has loaded, seconds later on a slow connection.
    const stopListening = router.subscribe('onBeforeNavigate', ({ pathChanged }) => {
      if (!pathChanged) return
      stopListening()
      visit.abort(new Error('You left before everything was uploaded, so nothing was saved.'))
    })
    const member = memberSignal()
    member.addEventListener('abort', () => visit.abort(member.reason), { signal: visit.signal })
    return visit.signal
  }
}
