import { createServer } from 'node:net'

const { HOST = '127.0.0.1' } = process.env

/** Ends a start that could only fail later, with a stack in place of a reason. */
export async function requireFreePort(setting: 'PORT' | 'BACKEND_PORT', port: number) {
  const isFree = await tryPort(port).catch(({ message }: Error) => {
    console.error(`Check HOST and ${setting}: ${message}`)
    process.exit(1)
  })
  if (isFree) return
  console.error(`Port ${port} is taken. Stop what runs there, or choose another port with ${setting}.`)
  process.exit(1)
}

/** A server on such a port works, and nobody reaches it. */
export async function requireReachablePort(setting: 'PORT' | 'BACKEND_PORT', port: number) {
  if (!(await isBlocked(port))) return
  console.error(`Browsers and Node.js block port ${port}. Choose another one with ${setting}.`)
  process.exit(1)
}

/** Browsers and `fetch` open no connection to the ports of certain other protocols, such as 5060 for calls. */
const isBlocked = (port: number) =>
  fetch(`http://127.0.0.1:${port}`, { method: 'HEAD' }).then(
    () => false,
    (error) => error.cause?.message === 'bad port',
  )

export async function findFreePort(): Promise<number> {
  return (await tryPort(0))!
}

/** Listens on the port for a moment; 0 lets the system choose one. Nothing when somebody else has it. */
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
 * The first free port from `first` on. Below 32768 the system hands out none by itself, so the port is still free
 * when a build has ended.
 */
export async function findFreePortFrom(first: number): Promise<number> {
  const port = await tryPort(first)
  return port && !(await isBlocked(port)) ? port : findFreePortFrom(first + 1)
}
