import { renderToStaticMarkup } from 'react-dom/server'
import { expect, test } from 'vitest'
import { OutsideLink } from './OutsideLink'

test.each([
  [' HTTPS://social.test/me ', true],
  ['javascript:alert(1)//https://social.test', false],
  ['data:text/html,hello', false],
  ['//social.test/me', false],
  ['social.test/me', false],
])('"%s" becomes a link: %s', (address, isLink) => {
  expect(renderToStaticMarkup(<OutsideLink address={address} />).includes('href=')).toBe(isLink)
})
