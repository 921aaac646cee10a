import type { AnyRouter } from '@tanstack/react-router'

/**
 * Opens a notification's page. Invalidates all cached queries, because a notification means that data has
 * changed.
 */
export function openNotification(router: AnyRouter, path: string) {
  // Pushes the path as a whole, because it may contain a query string.
  router.history.push(path)
  void router.options.context.queryClient.invalidateQueries()
}
