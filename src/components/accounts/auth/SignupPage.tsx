import { Link } from '@tanstack/react-router'
import { useState } from 'react'
import { Button } from '@/components/ui/button'
import { Field } from '@/components/ui/field'
import { Input } from '@/components/ui/input'
import { hasGoogleSignIn } from '@/lib/accounts/auth/google-broker'
import { validateNewPassword } from '@/lib/accounts/auth/password-rules'
import { describeSignUpError } from '@/lib/accounts/auth/sign-up-error'
import { useRedirectWhenSignedIn } from '@/lib/accounts/auth/use-redirect-when-signed-in'
import { supabase } from '@/lib/backend/supabase'
import { toast } from '@/lib/base/toast'
import { AccountFooter, AccountForm, AccountPage, OrDivider } from './AccountPage'
import { GoogleAuthButton } from './GoogleAuthButton'
import { LegalNote } from './LegalNote'
import { NewPasswordFields } from './NewPasswordFields'

export function SignupPage() {
  useRedirectWhenSignedIn('/')
  return (
    <AccountPage title="Join Holvane" lead="Buy and sell with collectors worldwide.">
      {hasGoogleSignIn && (
        <>
          <GoogleAuthButton label="Sign up with Google" />
          <OrDivider>or use email</OrDivider>
        </>
      )}
      <SignUpForm />
      <AccountFooter>
        Already a member? <Link to="/login">Sign in</Link>
      </AccountFooter>
      <LegalNote action="creating an account" />
    </AccountPage>
  )
}

type NewAccount = Record<'displayName' | 'email' | 'password' | 'repeated', string>

function SignUpForm() {
  const [isBusy, setIsBusy] = useState(false)

  async function signUp({ displayName, email, password, repeated }: NewAccount) {
    const refusal = validateNewPassword(password, repeated)
    if (refusal) return toast.error(refusal)

    setIsBusy(true)
    const { data, error } = await supabase.auth.signUp({
      email,
      password,
      options: { emailRedirectTo: `${window.location.origin}/`, data: { display_name: displayName } },
    })
    setIsBusy(false)
    if (error) {
      console.error('[signup] error', error)
      return toast.error(describeSignUpError(error))
    }
    // Supabase's answer for an address that already has an account, to which it sends no email.
    if (data.user?.identities?.length === 0) return toast.error('Account already exists. Please sign in.')
    toast.success('Account created! Check your email to verify.')
  }

  return (
    <AccountForm onSubmit={signUp}>
      <Field label="Display name">
        <Input name="displayName" required maxLength={50} autoComplete="nickname" />
      </Field>
      <Field label="Email">
        <Input type="email" name="email" required autoComplete="username" />
      </Field>
      <NewPasswordFields label="Password" repeatLabel="Confirm password" />
      <Button type="submit" variant="main" busy={isBusy} busyLabel="Creating…">
        Create account
      </Button>
    </AccountForm>
  )
}
