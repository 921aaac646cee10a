import type { StorageClient } from '@supabase/storage-js'

type Bucket = ReturnType<StorageClient['from']>
type Request = 'upload' | 'remove' | 'list' | 'createSignedUrl' | 'createSignedUrls'

/** Buckets with the Supabase client's API. The storage library is loaded with the first request. */
export function createLazyStorage(url: string, fetchAsUser: typeof fetch) {
  return {
    /** The signal aborts running requests. */
    from(name: string, signal?: AbortSignal) {
      const send: typeof fetch = signal
        ? (input, init) =>
            fetchAsUser(input, { ...init, signal }).catch((error) => {
              // Safari throws an error of its own instead of the signal's reason.
              throw signal.aborted ? signal.reason : error
            })
        : fetchAsUser
      const forward = <R extends Request>(request: R) =>
        (async (...args: unknown[]) => {
          const { StorageClient } = await import('@supabase/storage-js')
          const bucket = new StorageClient(url, {}, send).from(name)
          return Reflect.apply(bucket[request], bucket, args)
        }) as Bucket[R]

      return {
        upload: forward('upload'),
        remove: forward('remove'),
        list: forward('list'),
        createSignedUrl: forward('createSignedUrl'),
        createSignedUrls: forward('createSignedUrls'),
        getPublicUrl: (path: string) => ({
          data: { publicUrl: encodeURI(`${url}/object/public/${name}/${path}`) },
        }),
      }
    },
  }
}
