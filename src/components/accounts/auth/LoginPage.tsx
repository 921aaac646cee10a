import { getRouteApi, Link } from '@tanstack/react-router'
import { hasGoogleSignIn } from '@/lib/accounts/auth/google-broker'
import { useRedirectWhenSignedIn } from '@/lib/accounts/auth/use-redirect-when-signed-in'
import { readSameSitePath } from '@/lib/app/router/same-site-path'
import { AccountFooter, AccountPage, OrDivider } from './AccountPage'
import { GoogleAuthButton } from './GoogleAuthButton'
import { LegalNote } from './LegalNote'
import { SignInForm } from './SignInForm'

const route = getRouteApi('/login')

export function LoginPage() {
  const redirect = readSameSitePath(route.useSearch().redirect)
  useRedirectWhenSignedIn(redirect ?? '/')
  return (
    <AccountPage title="Sign in to Holvane" lead="Trade with confidence.">
      {hasGoogleSignIn && (
        <>
          <GoogleAuthButton redirect={redirect} />
          <OrDivider>or sign in with email</OrDivider>
        </>
      )}
      <SignInForm />
      <AccountFooter>
        Don't have an account? <Link to="/signup">Create one</Link>
      </AccountFooter>
      <LegalNote action="signing in" />
    </AccountPage>
  )
}
