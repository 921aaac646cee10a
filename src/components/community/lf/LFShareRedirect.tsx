import { getRouteApi, Navigate } from '@tanstack/react-router'

const route = getRouteApi('/share/lf/$id')

/** Redirects browsers to the post. The shared URL only exists for its link preview. */
export function LFShareRedirect() {
  return (
    <>
      <p className="py-16 text-center text-ink-soft">Opening LF post…</p>
      <Navigate to="/lf/$id" params={route.useParams()} replace />
    </>
  )
}
