// `npm run dev`: the app with hot reload, against the same local backend as `npm start`.
import { createServer } from 'vite'
import { provideBackend } from './with-backend.ts'

await provideBackend().ready
const server = await createServer()
await server.listen()
server.printUrls()
