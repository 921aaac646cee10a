import type { Server } from 'node:http'
import type { Duplex } from 'node:stream'
import { type WebSocket, WebSocketServer } from 'ws'
import type { Backend } from '../backend.ts'
import { callerOf } from '../http/caller.ts'
import { clientAddress } from '../http/loopback.ts'
import { limitUsage } from '../task-queue.ts'
import { serveSocket } from './channel-socket.ts'
import { LiveChanges } from './live-changes.ts'

const PATH = '/realtime/v1/websocket'
/**
 * Limits the size of messages and the number of their pieces, since a piece takes far more memory than its
 * bytes. Browsers send a message in one piece, but networks may split it.
 */
const MESSAGE_LIMITS = { maxPayload: 64 * 1024, maxFragments: 16, maxBufferedChunks: 256 }
const PING_INTERVAL = 30_000
/** A mobile network may put hundreds of people behind one IP address. */
const SOCKETS_OF_AN_ADDRESS = 500

/** Accepts WebSocket connections on the backend's server; returns a function that ends them all. */
export async function startRealtime(backend: Backend, server: Server): Promise<() => void> {
  const sockets = new WebSocketServer({ noServer: true, ...MESSAGE_LIMITS })
  const endConnections = () => {
    for (const socket of sockets.clients) socket.terminate()
  }
  const changes = await LiveChanges.start(backend.database, endConnections)
  const open = limitUsage(SOCKETS_OF_AN_ADDRESS)

  server.on('upgrade', (request, connection, head) => {
    // After an upgrade, nothing else handles the connection's errors, which would then end the process.
    connection.on('error', () => connection.destroy())
    const url = URL.parse(request.url ?? '/', 'http://localhost')
    if (url?.pathname !== PATH) return refuse(connection, '404 Not Found')
    const apiKey = url.searchParams.get('apikey') ?? ''
    if (url.searchParams.get('vsn') !== '2.0.0') return refuse(connection, '400 Bad Request')
    if (!isUsable(apiKey, backend)) return refuse(connection, '401 Unauthorized')
    const address = clientAddress(
      request.socket.remoteAddress ?? '',
      request.headers['x-forwarded-for']?.toString(),
    )
    if (!open.take(address)) return refuse(connection, '429 Too Many Requests')
    connection.once('close', () => open.giveBack(address))
    sockets.handleUpgrade(request, connection, head, (socket) => {
      sockets.emit('connection', socket)
      serveSocket(socket, { apiKey, address }, changes, backend)
    })
  })

  // Ends dead connections, since phones that lose their network can't close theirs. Browsers respond to pings
  // automatically.
  const silent = new Set<WebSocket>()
  sockets.on('connection', (socket) => {
    socket.on('pong', () => silent.delete(socket))
    socket.on('close', () => silent.delete(socket))
  })
  const pings = setInterval(() => {
    for (const socket of sockets.clients) {
      if (silent.has(socket)) {
        socket.terminate()
      } else {
        silent.add(socket)
        socket.ping()
      }
    }
  }, PING_INTERVAL)

  return () => {
    clearInterval(pings)
    changes.end()
    endConnections()
  }
}

function isUsable(apiKey: string, { settings }: Backend): boolean {
  try {
    return Boolean(callerOf(apiKey, settings.jwtSecret))
  } catch {
    return false
  }
}

function refuse(connection: Duplex, status: string) {
  // Closes the connection after the response: otherwise, it would stay open for as long as the client likes.
  connection.once('finish', () => connection.destroy())
  connection.end(`HTTP/1.1 ${status}\r\nconnection: close\r\n\r\n`)
}
