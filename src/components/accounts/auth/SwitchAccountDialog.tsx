import { useEffect, useState } from 'react'
import { AlertDialog } from '@/components/ui/alert-dialog'
import { useAuth } from '@/lib/accounts/auth/auth-context'
import { acceptSession, readOfferedAccount } from '@/lib/accounts/auth/auth-link'
import { type OfferedSession, takeOfferedSession } from '@/lib/accounts/auth/offered-session'

/** Asks for confirmation if the link that opened this page would sign the user in to another account. */
export function SwitchAccountDialog() {
  const { user, loading } = useAuth()
  const [offer, setOffer] = useState<{ session: OfferedSession; email: string }>()
  const isSignedIn = user !== null

  useEffect(() => {
    if (loading) return
    const session = takeOfferedSession()
    if (!session) return
    // The account that was signed in here turned out to have an expired session, so there is nothing to
    // confirm.
    if (!isSignedIn) void acceptSession(session)
    else void readOfferedAccount(session).then((email) => email && setOffer({ session, email }))
  }, [loading, isSignedIn])

  return (
    <AlertDialog
      open={offer !== undefined && isSignedIn}
      onOpenChange={() => setOffer(undefined)}
      title="Switch to another account?"
      description={
        <>
          This link signs you in as <Account email={offer?.email} />. You are signed in as{' '}
          <Account email={user?.email} />.
        </>
      }
      cancelLabel="Stay"
      confirmLabel="Switch account"
      danger={false}
      onConfirm={() => offer && acceptSession(offer.session)}
    />
  )
}

const Account = ({ email }: { email?: string }) => <strong className="wrap-anywhere text-ink">{email}</strong>
