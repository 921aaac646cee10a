/*
 * Stands in for the grading upside route when it throws. A module error is put down to an app
 * update and any other error to a failed load, and the button reloads the whole page in both
 * cases.
 */
import type { ErrorComponentProps } from '@tanstack/react-router'
import { isModuleError } from '@/components/catalogue/card-database/RouteScreens'
import { Button } from '@/components/ui/button'

export function GradingUpsideRouteError({ error }: ErrorComponentProps) {
  return (
    <div role="alert" className="grid justify-items-center gap-4 py-16 text-center">
      <p>{isModuleError(error) ? 'App updated — please refresh.' : 'Unable to load Top Grading Upside.'}</p>
      <Button variant="main" onClick={() => window.location.reload()}>
        Refresh
      </Button>
    </div>
  )
}
