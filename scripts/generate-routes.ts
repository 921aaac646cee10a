// Writes src/routeTree.gen.ts from the files in src/routes, as a build does.
import { resolveConfig } from 'vite'

// The router's plugin generates the file as soon as Vite has read its configuration.
await resolveConfig({ logLevel: 'warn' }, 'build')
