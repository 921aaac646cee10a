import { Button } from '@/components/ui/button'
import { Panel } from '@/components/ui/panel'
import { type ListingPhoto, missingRoles } from '@/lib/listings/photos/listing-photos'

type BackPhotoNoticeProps = { photos: readonly ListingPhoto[]; category: string; onAdd: () => void }

/**
 * Asks for a photo of the back. Whether it is needed depends on the category, which is chosen after the
 * photos.
 */
export function BackPhotoNotice({ photos, category, onAdd }: BackPhotoNoticeProps) {
  if (!missingRoles(photos, category).includes('back')) return null
  return (
    <Panel role="status" className="flex items-center gap-3">
      <p className="flex-1 text-md">
        <strong className="font-semibold text-warn">Back photo missing.</strong> Singles & Slabs need both
        Front and Back.
      </p>
      <Button size="sm" onClick={onAdd}>
        Add photo
      </Button>
    </Panel>
  )
}
