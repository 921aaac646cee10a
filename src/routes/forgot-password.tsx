/*
 * Renders `ForgotPasswordPage` at `/forgot-password`, with no head or loader of its own.
 */
import { createFileRoute } from '@tanstack/react-router'
import { ForgotPasswordPage } from '@/components/accounts/auth/ForgotPasswordPage'

export const Route = createFileRoute('/forgot-password')({ component: ForgotPasswordPage })
