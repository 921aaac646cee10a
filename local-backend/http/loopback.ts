import type { ServerRequest } from 'srvx'
import { Refusal } from './responses.ts'

/** True for an address or host name of this very machine. */
export function isLoopback(host: string): boolean {
  return /^(localhost|(::ffff:)?127(\.\d{1,3}){3}|::1|\[::1\])$/.test(host)
}

function addressOf(request: Request): string {
  return (request as ServerRequest).ip ?? 'unknown'
}

/**
 * Who sent a request. A proxy on this machine appends that to a header, into which everybody else could write what
 * they like.
 */
export function clientAddressOf(request: Request): string {
  const peer = addressOf(request)
  const forwarded = request.headers.get('x-forwarded-for')?.split(',').at(-1)?.trim()
  return (isLoopback(peer) && forwarded) || peer
}

/** A proxy on this machine connects from the loopback address for anybody. Only its headers give it away. */
function isForwarded({ headers }: Request): boolean {
  return [...headers.keys()].some((name) => /^via$|forwarded|-(real|client|connecting)-ip$/.test(name))
}

/**
 * For pages that are the developer's alone. Other sites that are open in the developer's browser are kept
 * out too: they arrive with a foreign origin, or under a name that merely points to this machine.
 */
export function requireOwnMachine(request: Request) {
  const url = new URL(request.url)
  const origin = request.headers.get('origin')
  const isLocal = isLoopback(addressOf(request)) && isLoopback(url.hostname) && !isForwarded(request)
  if (!isLocal || (origin && origin !== url.origin)) {
    throw new Refusal(403, { message: 'Only the machine that runs this backend may open this.' })
  }
}
