import { getRouteApi } from '@tanstack/react-router'
import { SendIcon } from 'lucide-react'
import { useReducer } from 'react'
import { AuthPendingShell } from '@/components/accounts/auth/AuthPendingShell'
import { SignInRequired } from '@/components/accounts/auth/SignInRequired'
import { useAuth } from '@/lib/accounts/auth/auth-context'
import { SellWizard } from './SellWizard'

const route = getRouteApi('/sell')

export function SellPage() {
  const link = route.useSearch()
  const { loading, user } = useAuth()
  const [wizard, restart] = useReducer((count: number) => count + 1, 0)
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
  return <SellWizard key={`${user.id} ${wizard}`} userId={user.id} link={link} onRestart={restart} />
}
