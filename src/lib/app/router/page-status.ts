import { createIsomorphicFn } from '@tanstack/react-start'
import { setResponseStatus } from '@tanstack/react-start/server'

/** Sets the HTTP status of a page that the server renders. Does nothing in a browser. */
export const setPageStatus = createIsomorphicFn().server((status: number) => setResponseStatus(status))
