/*
 * Connects `/reset-password` to its page, with no loader or search validation.
 */
import { createFileRoute } from '@tanstack/react-router'
import { ResetPasswordPage } from '@/components/accounts/auth/ResetPasswordPage'

export const Route = createFileRoute('/reset-password')({ component: ResetPasswordPage })
