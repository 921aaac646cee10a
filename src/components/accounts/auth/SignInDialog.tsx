import { Link, useLocation } from '@tanstack/react-router'
import { useEffect, useRef, useState } from 'react'
import { AlertDialog } from '@/components/ui/alert-dialog'
import { Dialog, DialogBody, DialogContent } from '@/components/ui/dialog'
import { hasGoogleSignIn } from '@/lib/accounts/auth/google-broker'
import { closeSignInRequest, useSignInRequest } from '@/lib/accounts/auth/sign-in-request'
import { AccountFooter, OrDivider } from './AccountPage'
import { GoogleAuthButton } from './GoogleAuthButton'
import { SignInForm } from './SignInForm'

/** Asks for a sign-in above a page that keeps what was entered there. */
export function SignInDialog() {
  const request = useSignInRequest()
  if (!request) return null
  return request.member ? <ReturnDialog email={request.member.email} /> : <VisitorDialog />
}

function VisitorDialog() {
  return (
    <Dialog open onOpenChange={() => closeSignInRequest(false)}>
      <DialogContent title="Sign in to go on" description="What you have entered stays on this page.">
        <WaysToSignIn />
      </DialogContent>
    </Dialog>
  )
}

/** The page waits below, and shows nothing of the member to whoever has the device now. */
function ReturnDialog({ email }: { email?: string }) {
  const [isLeaving, setIsLeaving] = useState(false)
  const leave = () => closeSignInRequest(false)

  // The browser's Back button leads away, too.
  const path = useLocation({ select: ({ pathname }) => pathname })
  const pathBelow = useRef(path)
  useEffect(() => {
    if (path !== pathBelow.current) leave()
  })

  return (
    <>
      <Dialog open onOpenChange={() => setIsLeaving(true)}>
        <DialogContent
          title="You have been signed out"
          description="Sign in again to go on. What you have entered is still here."
          hidesPage
        >
          <WaysToSignIn email={email} />
        </DialogContent>
      </Dialog>
      <AlertDialog
        open={isLeaving}
        onOpenChange={setIsLeaving}
        title="Leave without signing in?"
        description="What you have entered on this page will be lost."
        cancelLabel="Go back"
        confirmLabel="Leave"
        onConfirm={leave}
      />
    </>
  )
}

function WaysToSignIn({ email }: { email?: string }) {
  return (
    <DialogBody>
      <SignInForm email={email} keepsPage />
      {hasGoogleSignIn && (
        <>
          <OrDivider>or</OrDivider>
          <GoogleAuthButton keepsPage />
        </>
      )}
      {!email && (
        <AccountFooter>
          Don't have an account?{' '}
          <Link to="/signup" target="_blank">
            Create one
          </Link>
        </AccountFooter>
      )}
    </DialogBody>
  )
}
