import { afterAll, expect, test } from 'vitest'
import { openMarketplace } from '../../marketplace.ts'

const { clientFor, serviceClient, admin, buyer, url, stop } = await openMarketplace()
afterAll(stop)

test('everybody downloads the Android package, and only the operator puts one there', async () => {
  const put = (client: typeof serviceClient, content: string) =>
    client.storage.from('apk').upload('holvane-android-beta.apk', content, { upsert: true })
  expect((await put(serviceClient, 'the app')).error).toBeNull()
  for (const user of [null, buyer, admin])
    expect((await put(clientFor(user), 'malware')).error).not.toBeNull()
  const download = await fetch(`${url}/storage/v1/object/public/apk/holvane-android-beta.apk`)
  expect(await download.text()).toBe('the app')
})
