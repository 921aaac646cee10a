import { getRouteApi, Navigate } from '@tanstack/react-router'

const route = getRouteApi('/share/listing/$id')

/** Redirects browsers to the listing. The shared URL only exists for its link preview. */
export function ShareRedirect() {
  const { id } = route.useParams()
  return (
    <>
      <p className="py-16 text-center text-ink-soft">Opening listing…</p>
      <Navigate to="/listing/$id" params={{ id }} replace />
    </>
  )
}
