import { type FormEvent, useState } from 'react'
import { BackLink } from '@/components/ui/back-link'
import { FormFields } from '@/components/ui/form-fields'
import { usePageSignal } from '@/lib/app/router/use-page-signal'
import { formatDateTime } from '@/lib/base/format-date'
import { toast } from '@/lib/base/toast'
import type { EditedListing } from '@/lib/listings/editor/edited-listing-queries'
import { useListingEdit } from '@/lib/listings/editor/use-listing-edit'
import { useSaveListing } from '@/lib/listings/editor/use-save-listing'
import { isPrice } from '@/lib/listings/listing-price'
import { EditHistory } from './EditHistory'
import { EditNotice } from './EditNotice'
import { EditorBar } from './EditorBar'
import { BasicFields, DeliveryFields, ItemFields, ReferenceFields } from './ListingFields'
import { PhotosSection } from './PhotosSection'
import { ThumbnailSection } from './ThumbnailSection'

export function ListingEditor({ listing: opened, isAdmin }: { listing: EditedListing; isAdmin: boolean }) {
  // Changes are determined by comparison with the listing as it was when the editor opened.
  const [listing] = useState(opened)
  const edit = useListingEdit(listing, isAdmin)
  const save = useSaveListing(listing, edit, isAdmin)
  const pageSignal = usePageSignal()

  function submit(event: FormEvent) {
    event.preventDefault()
    if (save.isPending) return
    if (!edit.form.title.trim() || !isPrice(edit.form.price))
      return toast.error('Title and price are required')
    if (edit.photos.all.length === 0) return toast.error('At least one photo is required')
    save.mutate(pageSignal())
  }

  return (
    <form noValidate onSubmit={submit}>
      <div className="mb-3 flex items-center justify-between gap-3 text-sm">
        <BackLink to="/profile">Back</BackLink>
        {listing.last_edited_at && (
          <span className="text-ink-faint">Last edited {formatDateTime(listing.last_edited_at)}</span>
        )}
      </div>
      <h1>
        Edit <span className="text-gold">Listing</span>
      </h1>
      <p className="mt-1 text-ink-soft text-md">
        Major edits (title, photos, category, grade) will return the listing to admin review.
      </p>
      <EditNotice edit={edit} isAdmin={isAdmin} />
      {/* Locked while it saves, since later input would be lost when the page closes. */}
      <FormFields isSending={save.isPending} className="min-w-0">
        <PhotosSection photos={edit.photos} />
        <ThumbnailSection photos={edit.photos} />
        <BasicFields edit={edit} />
        <ItemFields edit={edit} />
        <DeliveryFields edit={edit} />
        <ReferenceFields edit={edit} />
      </FormFields>
      <EditHistory history={listing.edit_history} />
      <EditorBar
        isSaving={save.isPending}
        needsReview={edit.needsReview}
        // After an error, the save may be incomplete, even if every change seems to be saved.
        canSave={!edit.isEmpty || save.isError}
      />
    </form>
  )
}
