import { runnerImport } from 'vite'

/** Loads one of the app's modules through Vite, because Node can't resolve its imports. */
export async function load<Module>(path: string): Promise<Module> {
  const { module } = await runnerImport<Module>(`./src/lib/${path}.ts`, { resolve: { tsconfigPaths: true } })
  return module
}
