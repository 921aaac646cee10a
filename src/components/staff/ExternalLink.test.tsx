import { renderToStaticMarkup } from 'react-dom/server'
import { expect, test } from 'vitest'
import { ExternalLink } from './ExternalLink'

test.each([
  [' HTTPS://social.test/me ', true],
  ['javascript:alert(1)//https://social.test', false],
  ['data:text/html,hello', false],
  ['//social.test/me', false],
  ['social.test/me', false],
])('"%s" becomes a link: %s', (address, isLink) => {
  expect(renderToStaticMarkup(<ExternalLink address={address} />).includes('href=')).toBe(isLink)
})
