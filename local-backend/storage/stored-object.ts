import { join } from 'node:path'
import type { Query } from '../database/database.ts'
import { objectNotFound, StorageRefusal } from './refusal.ts'

export interface ObjectAddress {
  bucket: string
  name: string
}

export interface StoredObject {
  id: string
  /** Names the file on disk. Every upload gets a new one, so the bytes behind a version never change. */
  version: string
  mimetype: string
  cacheControl: string
}

// What the hosted storage takes as well, without the signs that mean something in an address.
const SEGMENT = /^[\w!\-.*'() &$@=;:+,]+$/

/** Reads `<bucket>/<folder>/<file>` as it stands in an address. */
export function parseAddress(path: string): ObjectAddress {
  const segments = path.split('/').map(decode)
  const [bucket, ...folders] = segments
  const isSound = segments.every((segment) => SEGMENT.test(segment) && segment !== '.' && segment !== '..')
  if (!bucket || folders.length === 0 || !isSound || path.length > 1024)
    throw new StorageRefusal(400, 'InvalidKey', `Invalid key: ${path.slice(0, 200)}`)
  return { bucket, name: folders.join('/') }
}

/** The object if whoever runs the query may read it. */
export async function findObject(
  query: Query,
  { bucket, name }: ObjectAddress,
  { onlyPublic = false } = {},
): Promise<StoredObject> {
  const { rows } = await query<StoredObject>(
    `select id, version, metadata ->> 'mimetype' as mimetype, metadata ->> 'cacheControl' as "cacheControl"
     from storage.objects where bucket_id = $1 and name = $2
       and (not $3 or exists (select from storage.buckets where id = bucket_id and public))`,
    [bucket, name, onlyPublic],
  )
  if (!rows[0]) throw objectNotFound()
  return rows[0]
}

/** Where the bytes lie. No part of the path comes from a user. */
export function fileOf(dataDir: string, version: string): string {
  return join(dataDir, 'storage', 'objects', version.slice(0, 2), version)
}

function decode(segment: string): string {
  try {
    return decodeURIComponent(segment)
  } catch {
    return ''
  }
}
