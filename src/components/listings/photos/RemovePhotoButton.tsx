import { XIcon } from 'lucide-react'

/** The button in the corner of a photo. Its touch area is larger than its icon. */
export function RemovePhotoButton({ onClick }: { onClick: () => void }) {
  return (
    <button
      type="button"
      aria-label="Remove photo"
      title="Remove photo"
      onClick={onClick}
      className="absolute top-0 right-0 grid size-11 place-items-start justify-items-end p-1"
    >
      <span className="grid size-7 place-items-center rounded-full bg-black/75">
        <XIcon aria-hidden className="size-4" />
      </span>
    </button>
  )
}
