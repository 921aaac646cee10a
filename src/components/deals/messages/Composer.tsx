import { ImagePlusIcon, SendHorizontalIcon, XIcon } from 'lucide-react'
import { type ChangeEvent, type KeyboardEvent, useRef } from 'react'
import { SendAddressCardButton } from '@/components/deals/addresses/SendAddressCardButton'
import { controlClass } from '@/components/ui/control-class'
import { IconButton } from '@/components/ui/icon-button'
import { cn } from '@/lib/base/cn'
import { PHOTO_ACCEPT } from '@/lib/base/images/photo-types'
import { usePhotoCheck } from '@/lib/base/images/use-photo-check'
import { MAX_MESSAGE_LENGTH, type Thread } from '@/lib/deals/messages/send-message'
import { useComposer } from '@/lib/deals/messages/use-composer'

export function Composer({ thread, lfPostId }: { thread: Thread; lfPostId: string | null }) {
  const { text, setText, photo, pickPhoto, clearPhoto, canSend, isSending, send } = useComposer(
    thread,
    lfPostId,
  )
  const picker = useRef<HTMLInputElement>(null)
  const check = usePhotoCheck(([file]) => file && pickPhoto(file))

  function onPick(event: ChangeEvent<HTMLInputElement>) {
    check([...(event.target.files ?? [])])
    // Otherwise, choosing the same file again wouldn't fire a `change` event.
    event.target.value = ''
  }

  function onKeyDown(event: KeyboardEvent) {
    // With a Japanese or Korean input method, Enter first confirms the word. Safari reports that only by this code.
    const isConfirming = event.nativeEvent.isComposing || event.keyCode === 229
    if (event.key !== 'Enter' || event.shiftKey || isConfirming) return
    event.preventDefault()
    send()
  }

  return (
    <div className="py-2 pr-3 pl-1.5">
      {photo && (
        <div className="mb-2 ml-2.5 flex items-start">
          <img src={photo.previewUrl} alt="preview" className="size-20 rounded-sm object-cover" />
          <IconButton label="Remove image" onClick={clearPhoto}>
            <XIcon />
          </IconButton>
        </div>
      )}
      <div className="flex items-center">
        <input ref={picker} type="file" accept={PHOTO_ACCEPT} hidden onChange={onPick} />
        <IconButton label="Attach image" onClick={() => picker.current?.click()}>
          <ImagePlusIcon />
        </IconButton>
        <SendAddressCardButton thread={thread} />
        <textarea
          aria-label="Message"
          placeholder="Type a message…"
          rows={1}
          maxLength={MAX_MESSAGE_LENGTH}
          enterKeyHint="send"
          value={text}
          onChange={(event) => setText(event.target.value)}
          onKeyDown={onKeyDown}
          className={cn(
            controlClass,
            'no-scrollbar mr-2 ml-1 h-11 resize-none rounded-xl px-3.5 py-2.25 leading-6 placeholder:truncate',
          )}
        />
        <IconButton
          label="Send"
          variant="main"
          className="rounded-full"
          busy={isSending}
          disabled={!canSend && !isSending}
          // Keeps focus in the text box, so that a phone's keyboard stays open.
          onMouseDown={(event) => event.preventDefault()}
          onClick={send}
        >
          <SendHorizontalIcon />
        </IconButton>
      </div>
    </div>
  )
}
