import { once } from 'node:events'
import { createServer, type IncomingMessage, type ServerResponse } from 'node:http'
import type { AddressInfo } from 'node:net'
import { buffer, json } from 'node:stream/consumers'
import type { ReadTable } from './demo-tables.ts'

type Circumstances = {
  /** The maximum number of items in a page, even if the request asks for more. */
  pageSize?: number
  /** Reads the demo's tables; without a demo, they are empty. */
  readTable: ReadTable
}

/** A mock of an external provider. It runs on this machine, with made-up data. */
export interface MockProvider {
  /** Returns the settings with which the app calls this mock at `url`. */
  settings: (url: string) => Record<string, string>
  answer: (request: Request, circumstances: Circumstances) => Response | Promise<Response>
}

/** A failure or other deviation for the next requests whose URL contains all strings in `when`. */
export interface Fault {
  when: string[]
  /** The number of requests that it affects; 1 by default. */
  times?: number
  /** Replaces the usual response. A body that isn't a string is sent as JSON. */
  answer?: { status?: number; body?: unknown; headers?: Record<string, string> }
  /** The connection closes or stalls halfway through the usual response's body, or nothing is sent at all. */
  line?: 'cut' | 'stalled' | 'silent'
  pageSize?: number
}

/** Controls a mock from any process. */
export function controlMock(url: string) {
  return {
    async addFault(fault: Fault) {
      await fetch(`${url}/_control/faults`, { method: 'POST', body: JSON.stringify(fault) })
    },
    /**
     * Returns the path and query of each remembered request that contains all of these strings, oldest first.
     */
    async listRequests(...texts: string[]) {
      const requests = (await (await fetch(`${url}/_control/requests`)).json()) as string[]
      return requests.filter((address) => texts.every((text) => address.includes(text)))
    },
  }
}

const REMEMBERED_REQUESTS = 5000

export async function startMock(mock: MockProvider, readTable: ReadTable = async () => []) {
  let faults: Fault[] = []
  let requests: string[] = []

  function takeFault(address: string): Fault | undefined {
    const fault = faults.find(({ when }) => when.every((text) => address.includes(text)))
    if (fault) fault.times = (fault.times ?? 1) - 1
    faults = faults.filter(({ times }) => times !== 0)
    return fault
  }

  async function handle(incoming: IncomingMessage, outgoing: ServerResponse) {
    const address = incoming.url ?? '/'
    if (address === '/_control/requests') return void outgoing.end(JSON.stringify(requests))
    if (address === '/_control/faults') {
      faults.push((await json(incoming)) as Fault)
      return void outgoing.end()
    }
    requests = [...requests.slice(1 - REMEMBERED_REQUESTS), address]
    const fault = takeFault(address)
    if (fault?.line === 'silent') return
    const answer = fault?.answer
      ? toResponse(fault.answer)
      : await mock.answer(await toRequest(url + address, incoming), {
          pageSize: fault?.pageSize,
          readTable,
        })
    await send(answer, outgoing, fault?.line)
  }

  const server = createServer((incoming, outgoing) => {
    handle(incoming, outgoing).catch((error) => {
      console.error('[mock]', error)
      outgoing.destroy()
    })
  })
  await once(server.listen(0, '127.0.0.1'), 'listening')
  const url: string = `http://127.0.0.1:${(server.address() as AddressInfo).port}`

  return {
    url,
    settings: mock.settings(url),
    ...controlMock(url),
    reset() {
      faults = []
      requests = []
    },
    async stop() {
      server.closeAllConnections()
      await once(server.close(), 'close')
    },
  }
}

async function toRequest(url: string, incoming: IncomingMessage) {
  const body = await buffer(incoming)
  return new Request(url, {
    method: incoming.method,
    headers: incoming.headers as Record<string, string>,
    body: body.length > 0 ? new Uint8Array(body) : undefined,
  })
}

function toResponse({ status = 200, body = '', headers }: NonNullable<Fault['answer']>) {
  return new Response(typeof body === 'string' ? body : JSON.stringify(body), { status, headers })
}

async function send(answer: Response, outgoing: ServerResponse, line?: 'cut' | 'stalled') {
  const body = Buffer.from(await answer.arrayBuffer())
  outgoing.writeHead(answer.status, { ...Object.fromEntries(answer.headers), 'content-length': body.length })
  if (!line) return void outgoing.end(body)
  outgoing.write(body.subarray(0, body.length / 2), () => line === 'cut' && outgoing.socket?.end())
}
