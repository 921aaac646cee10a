import { ListingDefaultsEditor } from '@/components/listings/ListingDefaultsEditor'

export function ListingDefaultsTab() {
  return (
    <div className="grid grid-cols-1 gap-3">
      <div>
        <h3>Listing Defaults</h3>
        <p className="text-ink-soft text-sm">
          Update your default payment, shipping, and meet-up preferences anytime.
        </p>
      </div>
      <ListingDefaultsEditor />
    </div>
  )
}
