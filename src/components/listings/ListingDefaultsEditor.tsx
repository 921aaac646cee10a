import { useState } from 'react'
import { Button } from '@/components/ui/button'
import { FormFields } from '@/components/ui/form-fields'
import { Spinner } from '@/components/ui/spinner'
import { useAuth } from '@/lib/accounts/auth/auth-context'
import { EMPTY_PREFS, findChangedPrefs, type SellerPrefs } from '@/lib/listings/seller-prefs'
import { useListingDefaults } from '@/lib/listings/use-listing-defaults'
import { SellingTermsFields } from './SellingTermsFields'

/** Edits the default terms for the seller's new listings. */
export function ListingDefaultsEditor() {
  const { user } = useAuth()
  return user ? <Editor key={user.id} userId={user.id} /> : <Loading />
}

function Editor({ userId }: { userId: string }) {
  const { saved, isLoading, isBusy, isSaving, save, reset } = useListingDefaults(userId)
  const [edited, setEdited] = useState<Partial<SellerPrefs>>({})
  const terms = { ...(saved ?? EMPTY_PREFS), ...edited }
  const showSaved = () => setEdited({})
  if (isLoading) return <Loading />
  return (
    <div className="grid gap-3">
      <p className="text-ink-soft">
        These payment, shipping, and meet-up settings will be pre-filled every time you create a new listing.
      </p>
      <FormFields isSending={isBusy}>
        <SellingTermsFields
          terms={terms}
          onChange={(next) => setEdited({ ...edited, ...findChangedPrefs(next, terms) })}
          locationsLabel="Meet-up locations (tap to select)"
        />
      </FormFields>
      <div className="flex flex-wrap gap-2.5 *:grow">
        <Button
          variant="main"
          busy={isSaving}
          busyLabel="Saving…"
          disabled={isBusy && !isSaving}
          onClick={() => save(edited, { onSuccess: showSaved })}
        >
          Save defaults
        </Button>
        <Button
          disabled={isBusy}
          onClick={() =>
            window.confirm('Reset your listing defaults? Future listings will start from blank toggles.') &&
            reset(undefined, { onSuccess: showSaved })
          }
        >
          Reset defaults
        </Button>
      </div>
    </div>
  )
}

function Loading() {
  return (
    <div className="grid place-items-center py-10">
      <Spinner label="Loading" />
    </div>
  )
}
