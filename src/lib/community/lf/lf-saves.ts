import { queryOptions, skipToken, useMutation, useQuery, useQueryClient } from '@tanstack/react-query'
import { useAuth } from '@/lib/accounts/auth/auth-context'
import { readAll } from '@/lib/backend/read-all'
import { refetchAfterWrite } from '@/lib/backend/refetch-after-write'
import { supabase } from '@/lib/backend/supabase'
import { type MarkChange, storeMark } from '@/lib/backend/use-mark'

/** Returns a function that tells whether the user has saved a post. All tiles and pages share one request. */
export function useIsLfSaved(): (postId: string) => boolean {
  const userId = useAuth().user?.id
  const { data: saved } = useQuery({
    queryKey: ['lf-saves', userId],
    queryFn: userId
      ? async () => {
          const saves = await readAll(() =>
            supabase.from('lf_saves').select('lf_post_id').eq('user_id', userId).order('id'),
          )
          return new Set(saves.map((save) => save.lf_post_id))
        }
      : skipToken,
  })
  return (postId) => saved?.has(postId) ?? false
}

export function useLfSaveToggle(postId: string) {
  const queryClient = useQueryClient()
  return useMutation({
    mutationFn: (wanted: MarkChange) => storeMark('lf_saves', postId, wanted),
    onSuccess: () =>
      Promise.all(
        [['lf-saves'], ['saved-lf'], ['lf-save-count', postId]].map((queryKey) =>
          refetchAfterWrite(queryClient, queryKey),
        ),
      ),
  })
}

export const lfSaveCountQuery = (postId: string) =>
  queryOptions({ queryKey: ['lf-save-count', postId], queryFn: () => countSaves(postId) })

let gathering: { postIds: string[]; counts: Promise<Map<string | null, number | null>> } | undefined

/** Counts a post's saves. The tiles of a list call this at the same time, and share one request. */
async function countSaves(postId: string): Promise<number> {
  if (!gathering) {
    const postIds: string[] = []
    const counts = new Promise((resolve) => setTimeout(resolve)).then(async () => {
      gathering = undefined
      const { data } = await supabase.from('lf_totals').select('*').in('lf_post_id', postIds).throwOnError()
      return new Map(data.map((total) => [total.lf_post_id, total.saves]))
    })
    gathering = { postIds, counts }
  }
  gathering.postIds.push(postId)
  return (await gathering.counts).get(postId) ?? 0
}
