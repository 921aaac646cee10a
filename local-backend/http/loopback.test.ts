import { expect, test } from 'vitest'
import { clientAddressOf } from './loopback.ts'

test.each([
  ['a proxy on this machine', '127.0.0.1', '198.51.100.7, 203.0.113.9', '203.0.113.9'],
  ['a proxy that adds the port', '127.0.0.1', '198.51.100.7:81, 203.0.113.9:5678', '203.0.113.9'],
  [
    'a proxy that adds the port to an IPv6 address',
    '127.0.0.1',
    '[2001:db8::7:1:2:3]:5678',
    '2001:db8:0::/48',
  ],
  ['a proxy that sends no header', '::1', undefined, '::1'],
  ['a header that another machine sends', '192.0.2.4', '203.0.113.9', '192.0.2.4'],
  ['an IPv6 address, which counts as its whole network', '2001:db8::7:1:2:3', undefined, '2001:db8:0::/48'],
])('finds the client address for %s', (_, ip, forwarded, client) => {
  const headers = new Headers(forwarded ? { 'x-forwarded-for': forwarded } : {})
  expect(clientAddressOf(Object.assign(new Request('http://localhost', { headers }), { ip }))).toBe(client)
})
