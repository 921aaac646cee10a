export const CHUNK_ERROR =
  /Failed to fetch dynamically imported module|dynamically imported module|ChunkLoadError|Loading chunk \d+ failed|Importing a module script failed/i

/** Whether the error means that a script of the app could not be loaded, in any browser. */
export function isChunkLoadError(error: unknown): boolean {
  const { message, name } = (error ?? {}) as { message?: unknown; name?: unknown }
  return CHUNK_ERROR.test(String(message ?? error ?? '')) || /ChunkLoadError/i.test(String(name ?? ''))
}
