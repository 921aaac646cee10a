import { connectAsService, createMember } from '../backend'
import { press, waitUntilSignedIn } from '../community/steps'
import { expect, signIn, test } from '../page'

/** Replaces all texts as Chrome does when it translates a page, but keeps their words. */
function translatePage() {
  const translate = () => {
    for (const parent of document.querySelectorAll('main *:not(font, svg *)')) {
      for (const text of [...parent.childNodes].filter((node) => node instanceof Text)) {
        const translation = document.createElement('font')
        translation.append(text.data)
        text.before(translation)
        text.remove()
      }
    }
  }
  setInterval(translate, 100)
}

test('a page keeps working while the browser translates it', async ({ page }) => {
  const { userId } = await createMember()
  const post = { user_id: userId, title: 'Mew ex', game: 'pokemon', category: 'single' }
  const { data } = await connectAsService().from('lf_posts').insert(post).select('id').single().throwOnError()
  await signIn(page, await createMember(), `/lf/${data.id}`)
  await waitUntilSignedIn(page)
  await page.evaluate(translatePage)
  await expect(page.locator('font', { hasText: 'Watch LF' })).toBeVisible()
  await press(page, 'Watch LF')
  await expect(page.locator('font', { hasText: 'Watching' })).toBeVisible()
  await press(page, 'Watching')
  await expect(page.locator('font', { hasText: 'Watch LF' })).toBeVisible()
})
