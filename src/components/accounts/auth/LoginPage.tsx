import { getRouteApi, Link } from '@tanstack/react-router'
import { useState } from 'react'
import { Button } from '@/components/ui/button'
import { Field } from '@/components/ui/field'
import { Input } from '@/components/ui/input'
import { useLeaveWhenSignedIn } from '@/lib/accounts/auth/use-leave-when-signed-in'
import { readSameSitePath } from '@/lib/app/router/same-site-path'
import { supabase } from '@/lib/backend/supabase'
import { toast } from '@/lib/base/toast'
import { AccountFooter, AccountForm, AccountPage, OrDivider } from './AccountPage'
import { GoogleAuthButton } from './GoogleAuthButton'
import { LegalNote } from './LegalNote'
import { PasswordInput } from './PasswordInput'

const route = getRouteApi('/login')

export function LoginPage() {
  const redirect = readSameSitePath(route.useSearch().redirect)
  useLeaveWhenSignedIn(redirect ?? '/')
  return (
    <AccountPage title="Sign in to Holvane" lead="Trade with confidence.">
      <GoogleAuthButton redirect={redirect} />
      <OrDivider>or sign in with email</OrDivider>
      <SignInForm />
      <AccountFooter>
        Don't have an account? <Link to="/signup">Create one</Link>
      </AccountFooter>
      <LegalNote action="signing in" />
    </AccountPage>
  )
}

function SignInForm() {
  const [isBusy, setIsBusy] = useState(false)

  async function signIn({ email, password }: { email: string; password: string }) {
    setIsBusy(true)
    const { error } = await supabase.auth.signInWithPassword({ email, password })
    setIsBusy(false)
    if (error) toast.error(error.message)
    else toast.success('Welcome back!')
  }

  return (
    <AccountForm onSubmit={signIn}>
      <Field label="Email">
        <Input type="email" name="email" required autoComplete="username" />
      </Field>
      <Field label="Password" aside={<ForgotPasswordLink />}>
        <PasswordInput name="password" required autoComplete="current-password" />
      </Field>
      <Button type="submit" variant="main" busy={isBusy} busyLabel="Signing in…">
        Sign in
      </Button>
    </AccountForm>
  )
}

function ForgotPasswordLink() {
  return (
    <Link to="/forgot-password" className="link">
      Forgot password?
    </Link>
  )
}
