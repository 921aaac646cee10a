import { readdirSync, readFileSync } from 'node:fs'

/** Read from the sources, so that a function added later is called too. */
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
