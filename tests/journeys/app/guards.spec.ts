/*
 * Holds the server to the table in entry-points.ts. The first test compares the table with the
 * names found in the build and in the route sources, so that the others can rely on it being
 * complete. They then call the listed entry points with no token, a forged one, or one with too
 * few rights, and look only at the status of the answer. `findOthers` does this for functions,
 * while endpoints are called directly.
 */
import { globSync, readFileSync } from 'node:fs'
import type { APIRequestContext } from '@playwright/test'
import { signToken } from '../../../local-backend/auth/jwt'
import { findBuilds } from '../../../scripts/builds'
import { connectAs, createMember, readBackendEnv } from '../backend'
import { expect, test } from '../page'
import { listServerFunctions } from '../server-functions'
import { settings } from '../settings'
import { ENTRY_POINTS } from './entry-points'

const functions = listServerFunctions(/\.functions\.ts$/)

const readAll = (pattern: string) => globSync(pattern).map((file) => readFileSync(file, 'utf8'))
/**
 * Signs in as the given account and keeps only the access token, to be sent by hand.
 */
const tokenOf = async (account: Parameters<typeof connectAs>[0]) =>
  (await connectAs(account)).session.access_token

/** Returns the functions that respond to this caller with a different status. */
async function findOthers(request: APIRequestContext, names: string[], status: number, token?: string) {
  // Without a token, the spread adds nothing, so the request has no `authorization` header at all.
  const headers = { 'sec-fetch-site': 'same-origin', ...(token && { authorization: `Bearer ${token}` }) }
  const others: string[] = []
  for (const name of names) {
    // The method comes from the list of server functions. For a name not found there it stays
    // undefined, and Playwright sends a GET.
    const { method } = functions.find((one) => one.name === name) ?? {}
    const answer = await request.fetch(`/_serverFn/${name}`, { method, headers })
    // Collects the deviations instead of stopping at the first, so a failure shows every function
    // concerned with its status.
    if (answer.status() !== status) others.push(`${name} answered ${answer.status()}`)
  }
  return others
}

test('the table names every function of the built server and every endpoint, each once', () => {
  // Reads the function ids out of the bundled server code, so the table is compared with what was
  // built rather than with the sources.
  const built = readAll(`${findBuilds(settings.BUILD_DIR)[0]}/server/**/*.js`).flatMap((code) =>
    [...code.matchAll(/createServerRpc\(\{\s*id: "([^"]+)"/g)].map(([, id]) => id),
  )
  // Any route file that mentions `handlers` counts as an endpoint, under the path given to
  // `createFileRoute`.
  const endpoints = readAll('src/routes/**/*.{ts,tsx}')
    .filter((code) => /\bhandlers\b/.test(code))
    .map((code) => code.match(/createFileRoute\(\s*'([^']+)'/)?.[1])
  // Sorted lists are compared, not sets, so a name that is in two groups fails just like a missing
  // one.
  expect(Object.values(ENTRY_POINTS).flat().sort()).toEqual([...built, ...endpoints].sort())
})

test('nobody can call a function for members or admins without signing in', async ({ request }) => {
  const { userId } = await connectAs('admin')
  // The claims name the real admin and expire only in 2096, which leaves the signature as what is
  // wrong with the forged token.
  const claims = { sub: userId, role: 'authenticated', aud: 'authenticated', exp: 4_000_000_000 }
  const tokens = {
    'no token': undefined,
    'the key that every browser has': readBackendEnv().SUPABASE_PUBLISHABLE_KEY,
    'an admin’s token, forged': signToken(claims, 'a guess'),
  }
  for (const [caller, token] of Object.entries(tokens)) {
    expect(
      await findOthers(request, [...ENTRY_POINTS.member, ...ENTRY_POINTS.admin], 401, token),
      caller,
    ).toEqual([])
  }
})

test('neither a member nor a moderator can call a function for admins', async ({ request }) => {
  // Both accounts are signed in, so the answer must be 403 for lacking rights, not 401 for a
  // missing sign-in.
  for (const account of [await createMember(), 'moderator' as const]) {
    expect(await findOthers(request, ENTRY_POINTS.admin, 403, await tokenOf(account))).toEqual([])
  }
})

test('an endpoint wants its secret: no admin’s token and no browser’s key will do', async ({ request }) => {
  // Puts the same key into every header an endpoint might read, so one set of headers suits all
  // paths. The timestamp is current, in seconds, so that its age is no reason to refuse.
  const showEverywhere = (key: string) => ({
    authorization: `Bearer ${key}`,
    apikey: key,
    'x-fanout-secret': key,
    'x-scrydex-signature': key,
    'x-brenvik-signature': key,
    'x-brenvik-timestamp': String(Math.floor(Date.now() / 1000)),
  })
  const keys = ['', readBackendEnv().SUPABASE_PUBLISHABLE_KEY!, await tokenOf('admin')]
  for (const path of ENTRY_POINTS.secret) {
    // Makes four POST requests per path: one without these headers and one for each of the three
    // keys.
    for (const headers of [undefined, ...keys.map(showEverywhere)]) {
      const answer = await request.post(path, { headers, data: {} })
      expect([401, 403], `${path} answered ${answer.status()}`).toContain(answer.status())
    }
    expect((await request.get(path)).status(), `GET ${path}`).toBe(405)
  }
})
