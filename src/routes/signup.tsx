/*
 * Connects `/signup` to the sign-up page, with no loader or head tags.
 */
import { createFileRoute } from '@tanstack/react-router'
import { SignupPage } from '@/components/accounts/auth/SignupPage'

export const Route = createFileRoute('/signup')({ component: SignupPage })
