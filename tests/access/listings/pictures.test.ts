import sharp from 'sharp'
import { afterAll, expect, test } from 'vitest'
import { openMarketplace } from '../../marketplace.ts'

const market = await openMarketplace()
const { seller, buyer, other, admin, makeListing, storePhoto, readListing, asOwner, clientFor, url } = market
afterAll(() => market.stop())

const REFUSED = 'Upload this picture first.'
const addPhoto = (user: string, listing_id: string, image_url: string) =>
  clientFor(user).from('listing_images').insert({ listing_id, image_url }).select('image_url')

test('a listing shows only stored pictures of its seller, from this backend', async () => {
  const id = await makeListing({ status: 'pending' })
  const own = await storePhoto()
  const refused = [
    'https://elsewhere.test/track.gif',
    own.replace('.jpg', '-not-yet-there.jpg'),
    await storePhoto(buyer),
    own.replace('listing-images', 'message-images'),
  ]
  for (const image of refused) {
    for (const user of [seller, admin]) {
      expect((await addPhoto(user, id, image)).error?.message, image).toBe(REFUSED)
      const thumbnail = await clientFor(user).from('listings').update({ thumbnail_url: image }).eq('id', id)
      expect(thumbnail.error?.message, image).toBe(REFUSED)
    }
  }
  for (const user of [seller, admin]) expect((await addPhoto(user, id, own)).data).toHaveLength(1)
  const disguised = own.replace(url, 'https://elsewhere.test')
  expect((await addPhoto(seller, id, disguised)).data).toEqual([{ image_url: own }])
  // Staff haven't approved the listing yet.
  expect((await clientFor(other).from('listing_images').select()).data).toEqual([])
})

test('nobody removes a photo from the listing of another member', async () => {
  const id = await makeListing()
  await makeListing({ seller_id: other })
  await addPhoto(admin, id, await storePhoto())
  const remove = (user: string) =>
    clientFor(user).from('listing_images').delete().eq('listing_id', id).select()
  expect((await remove(other)).data).toEqual([])
  expect((await remove(seller)).data).toHaveLength(1)
})

test('staff notifications of a listing need all its photos, and are deleted with it', async () => {
  const id = crypto.randomUUID()
  const facts = { title: 'Snorlax', category: 'singles', game: 'pokemon', condition: 'near_mint', price: 450 }
  const submit = async (photos: string[]) =>
    clientFor(seller).rpc('submit_listing', {
      _listing: { ...facts, id, seller_id: seller },
      _photos: photos.map((image_url, place) => ({
        ...{ id: crypto.randomUUID(), listing_id: id, display_order: place },
        ...{ image_url, role: 'front' },
      })),
    })
  const countNews = async () =>
    (await asOwner('select from notifications where link like $1', [`%${id}%`])).length
  expect((await submit([await storePhoto(), await storePhoto(buyer)])).error?.message).toBe(REFUSED)
  expect([await readListing(id), await countNews()]).toEqual([undefined, 0])

  expect((await submit([await storePhoto(), await storePhoto()])).error).toBeNull()
  expect(await readListing(id)).toMatchObject({ status: 'pending', quantity_available: 1, edit_history: [] })
  expect(await countNews()).toBe(2)
  await clientFor(seller).from('listings').delete().eq('id', id)
  expect(await countNews()).toBe(0)
})

test('a new thumbnail of a live listing waits for review like a new photo', async () => {
  const live = await makeListing()
  const fresh = await makeListing({ status: 'pending' })
  const setThumbnail = async (id: string) =>
    clientFor(seller)
      .from('listings')
      .update({ thumbnail_url: await storePhoto() })
      .eq('id', id)
      .select('status, edit_history')
  expect((await setThumbnail(live)).data).toMatchObject([
    { status: 'needs_review', edit_history: [{ fields: ['photos'], major: true }] },
  ])
  expect((await setThumbnail(fresh)).data).toEqual([{ status: 'pending', edit_history: [] }])
})

test('messages and profiles show only pictures that their owner has stored here', async () => {
  const name = `${buyer}/1.jpg`
  for (const bucket of ['message-images', 'avatars']) {
    await asOwner('insert into storage.objects (bucket_id, name, version) values ($1, $2, $3)', [
      bucket,
      name,
      crypto.randomUUID(),
    ])
  }
  const send = (image_url: string) =>
    clientFor(buyer).from('messages').insert({ sender_id: buyer, recipient_id: seller, image_url })
  const setAvatar = (avatar_url: string) =>
    clientFor(buyer).from('profiles').update({ avatar_url }).eq('id', buyer).select('avatar_url')
  for (const save of [send, setAvatar]) {
    expect((await save('https://elsewhere.test/track.gif')).error?.message).toBe(REFUSED)
  }
  expect((await send(`${url}/storage/v1/object/public/message-images/${name}`)).error).toBeNull()
  const link = (await clientFor(buyer).storage.from('avatars').createSignedUrl(name, 60)).data!.signedUrl
  expect((await setAvatar(link)).data).toEqual([{ avatar_url: link }])
})

const png = await sharp({ create: { width: 2, height: 2, channels: 3, background: 'red' } })
  .png()
  .toBuffer()

test.each(['avatars', 'listing-images', 'message-images', 'seller-updates', 'seller-verifications'])(
  'members add files to %s only in their own folders, and find none in those of others',
  async (bucket) => {
    const upload = async (user: string, path: string) =>
      clientFor(user).storage.from(bucket).upload(path, png, { contentType: 'image/png' })
    expect((await upload(buyer, `${buyer}/own.png`)).error).toBeNull()
    expect((await upload(seller, `${buyer}/foreign.png`)).error).not.toBeNull()
    const find = 'select name from storage.objects where bucket_id = $1 and name like $2'
    expect((await market.as(seller, find, [bucket, `${buyer}/%`])).rows).toEqual([])
  },
)

test('members can upload photos only to their own folders, and cannot overwrite them', async () => {
  const upload = async (user: string | null, path: string, upsert = false) => {
    const bucket = clientFor(user).storage.from('listing-images')
    return (await bucket.upload(path, png, { contentType: 'image/png', upsert })).error === null
  }
  expect(await upload(seller, `${seller}/a/1.png`)).toBe(true)
  expect(await upload(seller, `showcase/${seller}/1.png`)).toBe(true)
  expect(await upload(seller, `${seller}/a/2-thumb.png`, true)).toBe(true)
  expect(await upload(admin, `${seller}/a/3.png`)).toBe(true)
  expect(await upload(other, `${seller}/a/4.png`)).toBe(false)
  expect(await upload(other, `showcase/${seller}/4.png`)).toBe(false)
  expect(await upload(null, `${seller}/a/4.png`)).toBe(false)
  expect(await upload(seller, `${seller}/a/1.png`, true)).toBe(false)
  expect(await upload(other, `${other}/1.png`)).toBe(true)
  await market.asOwner('update profiles set banned = true where id = $1', [other])
  expect(await upload(other, `${other}/2.png`)).toBe(false)
})
