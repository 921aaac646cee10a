import { useEffect, useState } from 'react'
import { useSaveRow } from '@/lib/backend/use-save-row'
import { logQueryError } from '@/lib/base/log-query-error'
import { toast } from '@/lib/base/toast'
import { fetchLfGreeting } from './message-queries'
import { sendMessage, type Thread, validateChatPhoto } from './send-message'
import { useRefreshThread } from './use-thread'

type PendingPhoto = { file: File; previewUrl: string }

/** The message being written. If sending fails, its text and photo stay. */
export function useComposer(thread: Thread, lfPostId: string | null) {
  const [text, setText] = useState('')
  const [photo, setPhoto] = useState<PendingPhoto | null>(null)
  const refresh = useRefreshThread(thread)

  useEffect(() => {
    if (photo) return () => URL.revokeObjectURL(photo.previewUrl)
  }, [photo])

  useEffect(() => {
    if (!lfPostId) return
    fetchLfGreeting(lfPostId).then(
      (greeting) => setText((typed) => typed || (greeting ?? '')),
      (error) => logQueryError('thread', 'lf_post', error),
    )
  }, [lfPostId])

  const sending = useSaveRow({
    mutationFn: (sent: { text: string; photo: File | null }, row) =>
      sendMessage(row, thread, sent.text, sent.photo),
    // On a slow connection, the user may have started the next message before this one was sent.
    onSuccess: (_result, sent) => {
      setText((typed) => (typed.startsWith(sent.text) ? typed.slice(sent.text.length).trimStart() : typed))
      setPhoto((picked) => (picked?.file === sent.photo ? null : picked))
      void refresh()
    },
    onError: (error) => toast.error(error.message || 'Failed to send'),
  })
  const canSend = !sending.isPending && (text.trim() !== '' || photo !== null)

  function pickPhoto(file: File) {
    const problem = validateChatPhoto(file)
    if (problem) toast.error(problem)
    else setPhoto({ file, previewUrl: URL.createObjectURL(file) })
  }

  return {
    text,
    setText,
    photo,
    pickPhoto,
    clearPhoto: () => setPhoto(null),
    canSend,
    isSending: sending.isPending,
    send: () => canSend && sending.mutate({ text, photo: photo?.file ?? null }),
  }
}
