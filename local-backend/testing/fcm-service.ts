import { generateKeyPairSync, randomUUID, verify } from 'node:crypto'
import { listen } from './listen.ts'

/** Starts a mock of FCM and its token endpoint, which only accepts grants signed by the service account. */
export async function startFcmService() {
  const { publicKey, privateKey } = generateKeyPairSync('rsa', { modulusLength: 2048 })
  const state = {
    grants: [] as string[],
    expiresIn: 3600,
    /** Device tokens for which the mock returns an error, each with its status and text. */
    refusals: new Map<string, [status: number, text: string]>(),
    messages: [] as Record<string, unknown>[],
  }

  function grant(form: URLSearchParams): Response {
    const [header, claims = '', signature = ''] = form.get('assertion')?.split('.') ?? []
    const signed = Buffer.from(`${header}.${claims}`)
    const { aud, scope } = JSON.parse(Buffer.from(claims, 'base64url').toString())
    const isValid =
      form.get('grant_type') === 'urn:ietf:params:oauth:grant-type:jwt-bearer' &&
      verify('sha256', signed, publicKey, Buffer.from(signature, 'base64url')) &&
      aud === `${url}/token` &&
      scope.endsWith('/firebase.messaging')
    if (!isValid) return new Response('invalid_grant', { status: 400 })
    state.grants.push(randomUUID())
    return Response.json({ access_token: state.grants.at(-1), expires_in: state.expiresIn })
  }

  const { url, close } = await listen(async (request): Promise<Response> => {
    if (request.url === `${url}/token`) return grant(new URLSearchParams(await request.text()))
    if (request.url !== `${url}/v1/projects/holvane/messages:send`) return new Response(null, { status: 400 })
    const isGranted = state.grants.some((token) => request.headers.get('authorization') === `Bearer ${token}`)
    if (!isGranted) return new Response(null, { status: 401 })
    const { message } = await request.json()
    const refusal = state.refusals.get(message.token)
    if (refusal) return new Response(refusal[1], { status: refusal[0] })
    state.messages.push(message)
    return Response.json({})
  })

  const account = {
    client_email: 'push@holvane.test',
    // With escaped line breaks, as after pasting the key into a console.
    private_key: String(privateKey.export({ type: 'pkcs8', format: 'pem' })).replaceAll('\n', '\\n'),
    project_id: 'holvane',
    token_uri: `${url}/token`,
  }
  const env = { FCM_API_URL: url, FCM_SERVICE_ACCOUNT_JSON: JSON.stringify(account) }
  return Object.assign(state, { account, env, close })
}
