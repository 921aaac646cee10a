import { readdirSync, readFileSync } from 'node:fs'

/** Reads the server functions from the sources, so that the tests also call new ones. */
export function listServerFunctions(modules: RegExp) {
  return readdirSync('src/lib')
    .filter((file) => modules.test(file))
    .flatMap((file) => [
      ...readFileSync(`src/lib/${file}`, 'utf8').matchAll(
        /const (\w+) = createServerFn\(\{ method: '(\w+)'/g,
      ),
    ])
    .map(([, name, method]) => ({ name: name!, method }))
}
