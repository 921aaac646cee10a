import { statfs } from 'node:fs/promises'

const RESERVE = 512 * 1024 * 1024

/**
 * Returns how many more bytes of files fit on a folder's disk. Some space is reserved for the database: once
 * that can't write any more, nobody can save anything.
 */
export async function roomForFiles(folder: string): Promise<number> {
  const { bavail, blocks, bsize } = await statfs(folder)
  return bavail * bsize - Math.min(RESERVE, (blocks * bsize) / 4)
}
