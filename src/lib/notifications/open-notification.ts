import type { AnyRouter } from '@tanstack/react-router'

/** Opens a notification's page. Others have changed its data, so all cached queries are invalidated. */
export function openNotification(router: AnyRouter, path: string) {
  // Pushes the path as a whole, because it may contain a query string.
  router.history.push(path)
  void router.options.context.queryClient.invalidateQueries()
}
