/*
 * Hands a failed route's error to the shared error screen, with a generic title for the admin
 * tools.
 */
import type { ErrorComponentProps } from '@tanstack/react-router'
import { ChunkOrGenericErrorScreen } from '@/components/app/shell/ErrorScreens'

export function AdminRouteError({ error }: ErrorComponentProps) {
  return <ChunkOrGenericErrorScreen error={error} genericTitle="Unable to load admin tools." />
}
