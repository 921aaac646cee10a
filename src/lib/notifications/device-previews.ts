// Anybody with a full token or endpoint can send to the device, so logs and traces show only enough to tell
// devices apart.

export function previewToken(token: string): string {
  return token.length <= 18 ? token : `${token.slice(0, 12)}…${token.slice(-6)}`
}

export const startOfToken = (token: string, length = 24) => `${token.slice(0, length)}…`

export function endpointHost(endpoint: string): string {
  return URL.canParse(endpoint) ? new URL(endpoint).host : endpoint.slice(0, 80)
}
