import { MINUTE } from '@/lib/base/time-units'
import { asRecord, asRecords, type JsonRecord, pickNum } from '../lenient-readers'
import { requestProvider } from '../request-provider.server'

const DEFAULT_MODEL = 'google/gemini-2.5-flash'
const TIMEOUT = 2 * MINUTE

export type PromptPart = { type: 'text'; text: string } | { type: 'image_url'; image_url: { url: string } }

export type UnreadableReply = { reply: string; hasBraces: boolean; error: string }

export type GatewayQuestion = {
  system: string
  parts: PromptPart[]
  temperature: number
  /** Called with a reply that contains no readable JSON. */
  onUnreadable?: (fault: UnreadableReply) => void
}

/** `raw` is the object in the model's reply, empty if there is none. Its fields are not validated. */
export type GatewayResponse = { ok: true; raw: JsonRecord } | { ok: false; status: number; text: string }

/** Throws unless the URL and the key are set. The key alone isn't enough, since it is also used for mail. */
export function readGatewaySettings() {
  const { AI_GATEWAY_URL, BRENVIK_API_KEY } = process.env
  if (!AI_GATEWAY_URL || !BRENVIK_API_KEY) throw new Error('AI gateway is not configured.')
  return { url: AI_GATEWAY_URL.replace(/\/+$/, ''), key: BRENVIK_API_KEY }
}

/**
 * Asks the model for one JSON object. Returns HTTP errors, but throws if the gateway isn't configured, can't
 * be reached or doesn't send JSON.
 */
export async function askGateway({
  system,
  parts,
  temperature,
  onUnreadable,
}: GatewayQuestion): Promise<GatewayResponse> {
  const { url, key } = readGatewaySettings()
  const answer = await requestProvider(`${url}/v1/chat/completions`, {
    method: 'POST',
    headers: { 'Content-Type': 'application/json' },
    secretHeaders: { Authorization: `Bearer ${key}` },
    timeoutMs: TIMEOUT,
    body: JSON.stringify({
      model: process.env.AI_GATEWAY_MODEL || DEFAULT_MODEL,
      response_format: { type: 'json_object' },
      temperature,
      messages: [
        { role: 'system', content: system },
        { role: 'user', content: parts },
      ],
    }),
  })
  if (!answer.ok) return { ok: false, status: answer.status, text: answer.text }

  const { choices, error } = asRecord(JSON.parse(answer.text))
  const [choice] = asRecords(choices)
  // Some gateways report a failure of the model in a successful response.
  if (!choice) return { ok: false, status: pickNum(asRecord(error).code) ?? 502, text: answer.text }
  const { content } = asRecord(choice.message)
  return { ok: true, raw: typeof content === 'string' ? readReply(content, onUnreadable) : {} }
}

/** Finds the JSON in a reply, since models wrap it in code fences and prose despite their instructions. */
function readReply(reply: string, onUnreadable: GatewayQuestion['onUnreadable']): JsonRecord {
  try {
    return asRecord(JSON.parse(reply))
  } catch {
    const [start, end] = [reply.indexOf('{'), reply.lastIndexOf('}')]
    const hasBraces = start >= 0 && end > start
    try {
      return asRecord(JSON.parse(hasBraces ? reply.slice(start, end + 1) : reply))
    } catch (error) {
      onUnreadable?.({ reply, hasBraces, error: (error as SyntaxError).message })
      return {}
    }
  }
}
