import { createServer } from 'node:net'

const HOST = process.env.HOST || '127.0.0.1'

/** Ends the process if the port is taken. Later, it would fail with a stack trace instead of a reason. */
export async function requireFreePort(setting: 'PORT' | 'BACKEND_PORT', port: number) {
  const isFree = await tryPort(port).catch(({ message }: Error) => {
    console.error(`Check HOST and ${setting}: ${message}`)
    process.exit(1)
  })
  if (isFree) return
  console.error(`Port ${port} is taken. Stop what runs there, or choose another port with ${setting}.`)
  process.exit(1)
}

/** Ends the process if browsers block the port: a server would work there, but nobody could reach it. */
export async function requireReachablePort(setting: 'PORT' | 'BACKEND_PORT', port: number) {
  if (!(await isBlocked(port))) return
  console.error(`Browsers and Node.js block port ${port}. Choose another one with ${setting}.`)
  process.exit(1)
}

/** Whether `fetch` and browsers block the port, as they do with some other protocols' ports, such as 5060. */
const isBlocked = (port: number) =>
  fetch(`http://127.0.0.1:${port}`, { method: 'HEAD' }).then(
    () => false,
    (error) => error.cause?.message === 'bad port',
  )

export async function findFreePort(): Promise<number> {
  return (await tryPort(0))!
}

/** Returns the port if it is free, after listening on it for a moment; 0 lets the system choose one. */
function tryPort(port: number): Promise<number | undefined> {
  return new Promise((resolve, reject) => {
    const server = createServer()
    server.once('error', (error: NodeJS.ErrnoException) =>
      error.code === 'EADDRINUSE' ? resolve(undefined) : reject(error),
    )
    server.listen(port, HOST, () => {
      const address = server.address() as { port: number }
      server.close(() => resolve(address.port))
    })
  })
}

/**
 * Returns the first free port from `first` on. Below 32768, the system assigns none by itself, so the port is
 * still free after a build.
 */
export async function findFreePortFrom(first: number): Promise<number> {
  const port = await tryPort(first)
  return port && !(await isBlocked(port)) ? port : findFreePortFrom(first + 1)
}
