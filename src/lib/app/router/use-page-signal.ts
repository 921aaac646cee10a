import { useRouter } from '@tanstack/react-router'
import { memberSignal } from '@/lib/accounts/auth/member-signal'

/**
 * Returns a function to call when the user starts an operation that takes a while. The signal that it returns
 * aborts when the user goes to another page or is signed out. After that, the operation must neither save
 * anything nor navigate:
 *
 *     const post = useMutation({
 *       mutationFn: (signal: AbortSignal) => uploadAndStore(values, signal),
 *       onSuccess: async (id, signal) => {
 *         if (!signal.aborted) await navigate({ to: '/lf/$id', params: { id }, replace: true })
 *       },
 *     })
 *     post.mutate(pageSignal())
 *
 * `replace` keeps Back from leading to the form while the next page is loading, where it could be sent again.
 *
 * If only `onSuccess` needs the signal, `onMutate: pageSignal` passes it there, too.
 */
export function usePageSignal(): () => AbortSignal {
  const router = useRouter()
  return () => {
    const visit = new AbortController()
    // Unmounting would be too late: the old page stays until the new one has loaded, which can take seconds.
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
