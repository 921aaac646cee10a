import { createFileRoute } from '@tanstack/react-router'
import { SignupPage } from '@/components/account/SignupPage'

export const Route = createFileRoute('/signup')({ component: SignupPage })
