/*
 * Lets a seller write an update with a type, a text and an optional photo. The three are separate
 * state until the form is sent, when they become one draft that `useSaveRow` passes on to
 * `postUpdate`. On success the composer empties itself and invalidates the feed's query, which
 * makes the new update appear. After a failure the text and photo stay, since only success clears
 * them.
 */
import { useQueryClient } from '@tanstack/react-query'
import { useState } from 'react'
import { PhotoSlot } from '@/components/sellers/PhotoSlot'
import { Button } from '@/components/ui/button'
import { Chip } from '@/components/ui/chip'
import { ChipRow } from '@/components/ui/chip-row'
import { FormFields } from '@/components/ui/form-fields'
import { usePreviewUrl } from '@/components/ui/images/use-preview-url'
import { Panel } from '@/components/ui/panel'
import { Textarea } from '@/components/ui/textarea'
import { usePageSignal } from '@/lib/app/router/use-page-signal'
import { useSaveRow } from '@/lib/backend/use-save-row'
import { toast } from '@/lib/base/toast'
import {
  MAX_UPDATE_LENGTH,
  postUpdate,
  sellerUpdatesQuery,
  type UpdateDraft,
  validateUpdatePhoto,
} from '@/lib/sellers/updates/update-queries'
import { TYPES } from './update-types'

export function UpdateComposer({ sellerId }: { sellerId: string }) {
  const queryClient = useQueryClient()
  const pageSignal = usePageSignal()
  // `TYPES` is `as const`, so without `<string>` the state would accept nothing but 'general'.
  const [type, setType] = useState<string>(TYPES[0].value)
  const [text, setText] = useState('')
  const [photo, setPhoto] = useState<File | null>(null)
  const preview = usePreviewUrl(photo)
  // `useSaveRow` supplies `row` as the second argument, and `postUpdate` needs it along with the
  // seller's id and the draft.
  const post = useSaveRow({
    mutationFn: (draft: UpdateDraft, row) => postUpdate(row, sellerId, draft),
    success: 'Update posted — followers notified.',
    // The chosen type is kept for the next update. The refetch isn't awaited, so the composer is
    // free again without waiting for the feed.
    onSuccess: () => {
      setText('')
      setPhoto(null)
      void queryClient.invalidateQueries(sellerUpdatesQuery(sellerId))
    },
  })

  // `validateUpdatePhoto` returns the message to show, or nothing if the file will do. A refused
  // file leaves an earlier photo in place.
  function pick(file: File) {
    const refusal = validateUpdatePhoto(file)
    if (refusal) toast.error(refusal)
    else setPhoto(file)
  }

  // The button needs more than spaces: "   " counts as 3 characters but trims to none. The counter
  // and `maxLength` both count UTF-16 units, so many emoji take 2. The fields are in two
  // `FormFields` groups because the photo shares a row with the counter and button; both groups
  // follow the same pending state.
  return (
    <Panel asChild className="grid grid-cols-1 gap-3">
      <form
        aria-label="New update"
        onSubmit={(event) => {
          // Without this the browser would submit the form itself and reload the page.
          event.preventDefault()
          // The text goes out as typed, since trimming is only used for the button. The signal is
          // fetched at this moment, not during render.
          post.mutate({ type, text, photo, signal: pageSignal() })
        }}
      >
        <FormFields isSending={post.isPending}>
          <ChipRow wrap aria-label="Type of update">
            {TYPES.map(({ value, label, icon: Icon }) => (
              <Chip key={value} selected={value === type} onClick={() => setType(value)} className="px-2.5">
                <Icon aria-hidden />
                {label}
              </Chip>
            ))}
          </ChipRow>
          <Textarea
            aria-label="Your update"
            placeholder="Share an update — restock, preorder, live break, etc."
            value={text}
            maxLength={MAX_UPDATE_LENGTH}
            onChange={(event) => setText(event.target.value)}
          />
        </FormFields>
        <div className="flex flex-wrap items-center gap-x-3 gap-y-2.5">
          <FormFields isSending={post.isPending}>
            <PhotoSlot
              label="Photo"
              clearLabel="Remove image"
              url={preview}
              onPick={pick}
              onClear={() => setPhoto(null)}
              className={preview ? 'h-40 w-full' : 'h-11 flex-row px-3'}
            />
          </FormFields>
          <span className="text-ink-faint text-xs tabular-nums">
            {text.length}/{MAX_UPDATE_LENGTH}
          </span>
          <Button
            type="submit"
            variant="main"
            className="ml-auto min-h-11 px-4"
            disabled={!text.trim()}
            busy={post.isPending}
            busyLabel="Posting…"
          >
            Post update
          </Button>
        </div>
        <p className="text-ink-faint text-xs">
          Followers (who haven't muted) will get a notification. Limit: 5/hour, 20/day.
        </p>
      </form>
    </Panel>
  )
}
