/*
 * Puts the sell wizard behind sign-in, with a shell while the session is pending and a prompt for
 * visitors without an account.
 */
import { SendIcon } from 'lucide-react'
import { AuthPendingShell } from '@/components/auth/AuthPendingShell'
import { SignInRequired } from '@/components/auth/SignInRequired'
import { useAuth } from '@/lib/auth/auth-context'
import type { SellPrefill } from '@/lib/sell/sell-prefill'
import { SellWizard } from './SellWizard'

export function SellPage({ link }: { link: SellPrefill }) {
  const { loading, user } = useAuth()
  // Must come before the check of `user`, or a member could see the sign-in prompt while the
  // session is still loading.
  if (loading) return <AuthPendingShell />
  if (!user) {
    return (
      <SignInRequired
        icon={SendIcon}
        title="Sign in to list a card"
        description="Create a Holvane account to list cards, manage offers and get paid by Filipino buyers."
        redirect="/sell"
        bullets={[
          'Smart Listing prefills card details automatically',
          'Reach verified buyers across the Philippines',
          'Track offers and messages in one place',
        ]}
      />
    )
  }
  // The key remounts the wizard when the account changes, so no component state carries over from
  // one user to the next.
  return <SellWizard key={user.id} userId={user.id} link={link} />
}
