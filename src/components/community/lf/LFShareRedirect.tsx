import { getRouteApi, Navigate } from '@tanstack/react-router'

const route = getRouteApi('/share/lf/$id')

/** The shared address is there for its preview; people go on to the post. */
export function LFShareRedirect() {
  return (
    <>
      <p className="py-16 text-center text-ink-soft">Opening LF post…</p>
      <Navigate to="/lf/$id" params={route.useParams()} replace />
    </>
  )
}
