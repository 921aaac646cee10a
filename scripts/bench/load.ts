import { runnerImport } from 'vite'

/** Loads a module of the app, whose imports Node alone can't follow. */
export async function load<Module>(path: string): Promise<Module> {
  const { module } = await runnerImport<Module>(`./src/lib/${path}.ts`, { resolve: { tsconfigPaths: true } })
  return module
}
