/*
 * Lets a signed-in member write and publish an LF post. SignedInOnly supplies the user id,
 * NewPostForm keeps the values in one form object shared by both field groups, and a submit passes
 * a snapshot of them to the save mutation. On success the member is taken to the new post.
 */
import { useQueryClient } from '@tanstack/react-query'
import { getRouteApi } from '@tanstack/react-router'
import type { FormEvent } from 'react'
import { PageHeading } from '@/components/community/PageHeading'
import { SignedInOnly } from '@/components/community/SignedInOnly'
import { BackLink } from '@/components/ui/back-link'
import { Button } from '@/components/ui/button'
import { FormFields } from '@/components/ui/form-fields'
import { LF_DISCLAIMER } from '@/data/marketplace'
import { usePageSignal } from '@/lib/app/router/use-page-signal'
import { useSaveRow } from '@/lib/backend/use-save-row'
import { toast } from '@/lib/base/toast'
import { createLfPost, EMPTY_LF_FORM, type LfForm } from '@/lib/community/lf/lf-form'
import { refreshLfPosts } from '@/lib/community/lf/lf-list-queries'
import { useFormValues } from '@/lib/community/use-form-values'
import { LFItemFields, LFTermsFields } from './LFFields'

const route = getRouteApi('/lf/new')

export function LFNewPage() {
  return <SignedInOnly>{(userId) => <NewPostForm userId={userId} />}</SignedInOnly>
}

function NewPostForm({ userId }: { userId: string }) {
  const { q = '' } = route.useSearch()
  const navigate = route.useNavigate()
  const pageSignal = usePageSignal()
  const queryClient = useQueryClient()
  // The title can start from the q in the URL. It is cut to 120 characters here because an input's
  // maxLength limits typing, not values set by code.
  const form = useFormValues({ ...EMPTY_LF_FORM, title: q.slice(0, 120) })
  const post = useSaveRow({
    // Returns the row's id because onSuccess needs it to open the post.
    mutationFn: async ({ values, signal }: { values: LfForm; signal: AbortSignal }, row) => {
      await createLfPost(row, userId, values, signal)
      return row.id
    },
    success: 'LF post created',
    // The refresh isn't awaited, so opening the post doesn't wait for the lists. It stands before
    // the signal check, so it runs even if the signal is aborted and the navigation is skipped.
    // With replace, Back doesn't lead to the form just sent.
    onSuccess: async (id, { signal }) => {
      void refreshLfPosts(queryClient)
      if (!signal.aborted) await navigate({ to: '/lf/$id', params: { id }, replace: true })
    },
    onError: (error) => toast.error(error.message || 'Failed to create LF post'),
  })

  // The signal is taken at the time of the submit and travels with the values, so both
  // createLfPost and onSuccess see the same one.
  function submit(event: FormEvent) {
    event.preventDefault()
    post.mutate({ values: form.values, signal: pageSignal() })
  }

  // With noValidate the browser doesn't block the submit over required fields.
  return (
    <form noValidate onSubmit={submit} className="grid grid-cols-1 gap-4">
      <BackLink to="/lf">Back to LF</BackLink>
      <PageHeading title="Post Looking For">{LF_DISCLAIMER}</PageHeading>
      <FormFields isSending={post.isPending}>
        <LFItemFields form={form} />
        <LFTermsFields form={form} />
      </FormFields>
      <Button type="submit" variant="main" busy={post.isPending} busyLabel="Posting…">
        Post LF
      </Button>
    </form>
  )
}
