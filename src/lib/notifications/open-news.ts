import type { AnyRouter } from '@tanstack/react-router'

/** Opens the page that a notification is about. Others have changed it, so nothing that was read before counts. */
export function openNews(router: AnyRouter, path: string) {
  // Whole, because a link may hold a query.
  router.history.push(path)
  void router.options.context.queryClient.invalidateQueries()
}
