import { createHash } from 'node:crypto'
import type { ImageLimits } from './fetch-image.server'

const MIB = 1024 * 1024

/** A catalogue's row, with only the columns that are needed to copy its picture. */
export type PicturedRow = Record<string, string | null>

/** What differs between the catalogues whose pictures are copied. */
export type ImageCatalogue = ImageLimits & {
  table: 'dozad_cards' | 'pokemon_cards'
  key: string
  /** The columns that may contain the external URL, the best first. */
  sources: string[]
  /** Further columns that `pathOf` needs. */
  pathColumns: string[]
  /** The copy's path in storage, without the extension. */
  pathOf: (row: PicturedRow) => string
  uploadFailed: string
  updateFailed: string
}

export const ONE_PIECE_IMAGES: ImageCatalogue = {
  table: 'dozad_cards',
  key: 'code',
  sources: ['image_url'],
  pathColumns: ['set_code'],
  pathOf: (row) => `${toFolder(row.set_code)}/${toFileName(row.code!)}`,
  maxBytes: 4 * MIB,
  timeoutMs: 15_000,
  tooLarge: (bytes) => `File too large (${bytes}B > ${4 * MIB}B)`,
  uploadFailed: 'Upload failed',
  updateFailed: 'DB update failed',
}

export const POKEMON_IMAGES: ImageCatalogue = {
  table: 'pokemon_cards',
  key: 'card_id',
  sources: ['image_large_url', 'image_small_url'],
  pathColumns: ['set_id', 'language'],
  pathOf: (row) => `pokemon/${row.language}/${toFolder(row.set_id)}/${toFileName(row.card_id!)}`,
  maxBytes: 5 * MIB,
  timeoutMs: 20_000,
  tooLarge: (bytes) => `Too large (${bytes}B)`,
  uploadFailed: 'Upload',
  updateFailed: 'DB',
}

const toFolder = (set?: string | null) => (set || 'misc').toLowerCase().replace(/[^a-z0-9_-]/g, '-')

/** Adds a hash if a character was replaced: "ex10-!" and "ex10-?" are two cards and need two files. */
function toFileName(id: string) {
  const name = id.replace(/[^\w-]/g, '_')
  return name === id ? name : `${name}-${createHash('sha256').update(id).digest('hex').slice(0, 8)}`
}
