import { z } from 'zod'

const endpoint = z.url().max(2000)
const key = z.string().min(1).max(500)
const token = z.string().min(10).max(4096)

/**
 * Whether a URL is HTTPS without a user or password. This matters because the server sends requests to saved
 * endpoints.
 */
function isPlainHttps(address: string): boolean {
  const url = URL.parse(address)
  return address.startsWith('https://') && url !== null && !url.username && !url.password
}

export const subscriptionSchema = z.object({
  endpoint: endpoint.refine(isPlainHttps, 'A push endpoint is an https address without user or password.'),
  p256dh: key,
  auth: key,
  user_agent: z.string().max(500).default(''),
})
export const endpointSchema = z.object({ endpoint })

export const phoneSchema = z.object({
  token,
  platform: z.enum(['android', 'ios']).default('android'),
  device_id: z.string().max(255).nullish(),
})
export const tokenSchema = z.object({ token })

const isOn = z.boolean().optional()
export const prefsSchema = z.object({
  push_enabled: isOn,
  messages: isOn,
  auctions: isOn,
  lf: isOn,
  marketplace: isOn,
  reviews: isOn,
  promotions: isOn,
})
