import { Link, useRouter } from '@tanstack/react-router'
import { type ReactNode, useEffect, useState } from 'react'
import { Button } from '@/components/ui/button'
import { Panel } from '@/components/ui/panel'
import { Spinner } from '@/components/ui/spinner'
import { validateNewPassword } from '@/lib/accounts/auth/password-rules'
import { usePasswordReset } from '@/lib/accounts/auth/use-password-reset'
import { supabase } from '@/lib/backend/supabase'
import { toast } from '@/lib/base/toast'
import { AccountForm, AccountPage } from './AccountPage'
import { NewPasswordFields } from './NewPasswordFields'

export function ResetPasswordPage() {
  const [reset, finish] = usePasswordReset()
  return (
    <AccountPage title="Set a new Holvane password" lead="Choose a strong password you haven't used before.">
      {reset.status === 'checking' && (
        <p className="text-center">
          <Spinner label="Verifying your reset link…" />
        </p>
      )}
      {reset.status === 'invalid' && <InvalidLinkPanel />}
      {/* The key clears the form, so that its input never becomes the password of another account. */}
      {reset.status === 'ready' && (
        <NewPasswordForm key={reset.user.id} email={reset.user.email} onUpdated={finish} />
      )}
      {reset.status === 'updated' && <UpdatedPanel />}
    </AccountPage>
  )
}

function NewPasswordForm({ email, onUpdated }: { email: string | undefined; onUpdated: () => void }) {
  const [isBusy, setIsBusy] = useState(false)

  async function updatePassword({ password, repeated }: { password: string; repeated: string }) {
    const refusal = validateNewPassword(password, repeated)
    if (refusal) return toast.error(refusal)

    setIsBusy(true)
    const { error } = await supabase.auth.updateUser({ password })
    setIsBusy(false)
    if (error) return toast.error(error.message)
    toast.success('Password updated!')
    onUpdated()
  }

  return (
    <AccountForm onSubmit={updatePassword}>
      {/* Tells password managers whose password this is. */}
      <input type="email" autoComplete="username" value={email ?? ''} readOnly hidden />
      <p className="text-center text-ink-soft">
        For the account <strong className="wrap-anywhere text-ink">{email}</strong>
      </p>
      <NewPasswordFields label="New password" repeatLabel="Confirm new password" />
      <Button type="submit" variant="main" busy={isBusy} busyLabel="Updating…">
        Update Password
      </Button>
    </AccountForm>
  )
}

function InvalidLinkPanel() {
  return (
    <StatusPanel title="Link invalid or expired">
      <p className="text-ink-soft">
        For your security, password reset links expire after 1 hour and can only be used once.
      </p>
      <Button variant="main" asChild className="mt-2">
        <Link to="/forgot-password">Request a new link</Link>
      </Button>
    </StatusPanel>
  )
}

function UpdatedPanel() {
  const { history } = useRouter()
  useEffect(() => {
    const timer = setTimeout(() => history.push('/'), 1800)
    return () => clearTimeout(timer)
  }, [history])
  return (
    <StatusPanel title="Password updated">
      <p className="text-ink-soft">You're all set. Redirecting you to Holvane…</p>
    </StatusPanel>
  )
}

function StatusPanel({ title, children }: { title: string; children: ReactNode }) {
  return (
    <Panel role="status" className="grid gap-2">
      <h2>{title}</h2>
      {children}
    </Panel>
  )
}
