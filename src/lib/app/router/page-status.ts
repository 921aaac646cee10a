import { createIsomorphicFn } from '@tanstack/react-start'
import { setResponseStatus } from '@tanstack/react-start/server'

/** The status that the page is sent with. In a browser, where the page is already there, it does nothing. */
export const setPageStatus = createIsomorphicFn().server((status: number) => setResponseStatus(status))
