import { join } from 'node:path'
import type { Query } from '../database/database.ts'
import { objectNotFound, StorageError } from './storage-error.ts'

export interface ObjectPath {
  bucket: string
  name: string
}

export interface StoredObject {
  id: string
  /** Name of the file on disk. Every upload gets a new one, so the bytes behind a version never change. */
  version: string
  mimetype: string
  cacheControl: string
}

// The characters that Supabase's storage allows, without those that have a meaning in a URL's path.
const SEGMENT = /^[\w!\-.*'() &$@=;:+,]+$/

/** Parses `<bucket>/<folder>/<file>` from a URL's path. */
export function parseObjectPath(path: string): ObjectPath {
  const segments = path.split('/').map(decode)
  const [bucket, ...folders] = segments
  const isSound = segments.every((segment) => SEGMENT.test(segment) && segment !== '.' && segment !== '..')
  if (!bucket || folders.length === 0 || !isSound || path.length > 1024)
    throw new StorageError(400, 'InvalidKey', `Invalid key: ${path.slice(0, 200)}`)
  return { bucket, name: folders.join('/') }
}

/** Returns the object. Throws if there is none that the query's role may read. */
export async function findObject(
  query: Query,
  { bucket, name }: ObjectPath,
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

/** Returns the path of a stored file. No part of it comes from a user. */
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
