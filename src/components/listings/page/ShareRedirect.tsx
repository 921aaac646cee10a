import { getRouteApi, Navigate } from '@tanstack/react-router'

const route = getRouteApi('/share/listing/$id')

/** The shared address is there for its preview; people go on to the listing. */
export function ShareRedirect() {
  const { id } = route.useParams()
  return (
    <>
      <p className="py-16 text-center text-ink-soft">Opening listing…</p>
      <Navigate to="/listing/$id" params={{ id }} replace />
    </>
  )
}
