import { useRouter } from '@tanstack/react-router'
import { memberSignal } from '@/lib/accounts/auth/member-signal'

/**
 * For whatever takes a while: ask for a signal when the user starts it. It ends when they go to another page or are signed
 * out. What is not stored by then must not be stored any more, and nothing may pull them away from where they are:
 *
 *     const post = useMutation({
 *       mutationFn: (signal: AbortSignal) => uploadAndStore(values, signal),
 *       onSuccess: async (id, signal) => {
 *         if (!signal.aborted) await navigate({ to: '/lf/$id', params: { id } })
 *       },
 *     })
 *     post.mutate(pageSignal())
 *
 * Where there is nothing to stop, `onMutate: pageSignal` hands it to `onSuccess` as well.
 */
export function usePageSignal(): () => AbortSignal {
  const router = useRouter()
  return () => {
    const visit = new AbortController()
    // Not when the old page unmounts: that is after the new one has loaded, seconds later on a slow connection.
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
