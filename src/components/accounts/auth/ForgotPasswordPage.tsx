/*
 * Lets a visitor request an email with a link for a new password. The page switches between a form
 * and a confirmation, and holds the address that both need. The form checks the address, asks
 * Supabase for the email and reports back through `onSent`.
 */
import { isAuthRetryableFetchError } from '@supabase/auth-js'
import { Link } from '@tanstack/react-router'
import { useState } from 'react'
import { Button } from '@/components/ui/button'
import { Field } from '@/components/ui/field'
import { Input } from '@/components/ui/input'
import { Panel } from '@/components/ui/panel'
import { validateRecoveryEmail } from '@/lib/accounts/auth/recovery-email'
import { supabase } from '@/lib/backend/supabase'
import { toast } from '@/lib/base/toast'
import { AccountFooter, AccountForm, AccountPage } from './AccountPage'

export function ForgotPasswordPage() {
  // Set only after a request, not while typing. It fills the form again when the visitor returns
  // from the confirmation, because `RequestForm` is mounted anew then.
  const [email, setEmail] = useState('')
  const [isSent, setIsSent] = useState(false)

  function showSent(address: string) {
    setEmail(address)
    setIsSent(true)
  }

  return (
    <AccountPage
      title="Reset your Holvane password"
      lead="We'll send you a secure link to set a new password."
    >
      {isSent ? (
        <SentPanel email={email} onTryAnother={() => setIsSent(false)} />
      ) : (
        <RequestForm email={email} onSent={showSent} />
      )}
      <AccountFooter>
        Remembered it? <Link to="/login">Back to sign in</Link>
      </AccountFooter>
    </AccountPage>
  )
}

function RequestForm({ email, onSent }: { email: string; onSent: (address: string) => void }) {
  const [isBusy, setIsBusy] = useState(false)

  // The key `email` comes from the `name` of the input below, so the two must stay the same.
  async function requestLink(typed: { email: string }) {
    const address = typed.email.trim()
    const refusal = validateRecoveryEmail(address)
    if (refusal) return toast.error(refusal)

    setIsBusy(true)
    // The link leads back to the origin that the visitor is using, so it also fits a local or a
    // preview address.
    const { error } = await supabase.auth.resetPasswordForEmail(address, {
      redirectTo: `${window.location.origin}/reset-password`,
    })
    setIsBusy(false)
    // Other errors look like a success, so that nobody can find out who has an account.
    if (isAuthRetryableFetchError(error) && !error.status) {
      // Reached only if no HTTP response came, for example offline, where the status is 0. This
      // reveals nothing about the account. The form stays mounted and keeps what was typed.
      return toast.error("We couldn't reach Holvane. Check your connection and try again.")
    }
    onSent(address)
  }

  return (
    <AccountForm onSubmit={requestLink}>
      <Field label="Email">
        <Input
          type="email"
          name="email"
          required
          autoComplete="email"
          placeholder="you@example.com"
          defaultValue={email}
        />
      </Field>
      <Button type="submit" variant="main" busy={isBusy} busyLabel="Sending…">
        Send Reset Link
      </Button>
    </AccountForm>
  )
}

/**
 * The text has to keep its "if": this panel also appears after a request that the server refused.
 */
function SentPanel({ email, onTryAnother }: { email: string; onTryAnother: () => void }) {
  return (
    <Panel role="status" className="grid gap-2">
      <h2>Check your inbox</h2>
      <p className="text-ink-soft">
        If an account exists for <strong className="wrap-anywhere text-ink">{email}</strong>, a password reset
        link has been sent. The link expires in 1 hour.
      </p>
      <p className="text-ink-soft">
        Didn't get it? Check your spam folder, or{' '}
        <button type="button" className="link" onClick={onTryAnother}>
          try another email
        </button>
        .
      </p>
    </Panel>
  )
}
