import { useNavigate } from '@tanstack/react-router'
import { useSignInGate } from '@/lib/accounts/auth/use-sign-in-gate'
import { sharePage } from '@/lib/base/share-page'
import type { LfPost } from './lf-post'

/** Returns the click handler for "I Have This", which opens a chat with the poster about this post. */
export function useMessageLfPoster({ id, user_id }: Pick<LfPost, 'id' | 'user_id'>): () => void {
  const passGate = useSignInGate()
  const navigate = useNavigate()
  return () => {
    if (passGate())
      void navigate({ to: '/messages/$peerId', params: { peerId: user_id }, search: { lf: id } })
  }
}

export const shareLfPost = (title: string, url: string) => sharePage(`LF: ${title}`, url)
