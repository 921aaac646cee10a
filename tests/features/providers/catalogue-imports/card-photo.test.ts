import { afterAll, beforeEach, expect, test, vi } from 'vitest'
import { readCardPhoto } from '@/lib/providers/catalogue-imports/one-piece/card-photo.server'
import { startAiGateway } from '../../../ai-gateway.ts'

const gateway = await startAiGateway()
afterAll(() => gateway.close())
beforeEach(() => {
  vi.stubEnv('AI_GATEWAY_URL', gateway.url)
  vi.stubEnv('BRENVIK_API_KEY', 'the-key')
  gateway.requests.length = 0
})

const imageDataUrl = 'data:image/png;base64,AAAA'
const read = (hint?: string) => readCardPhoto({ imageDataUrl, hint })

test('the photo goes out unchanged, and what comes back is tidied', async () => {
  gateway.reply({
    cardCode: ' op06-106 ',
    type: 'leader',
    rarity: 'sec',
    cost: '4',
    power: 'four',
    name: ' ',
  })
  expect(await read('foil')).toMatchObject({
    cardCode: 'OP06-106',
    type: 'LEADER',
    rarity: 'SEC',
    cost: 4,
    power: null,
    name: null,
  })
  const [{ authorization, body }] = gateway.requests as [(typeof gateway.requests)[0]]
  expect([authorization, body.temperature]).toEqual(['Bearer the-key', 0.1])
  expect(body.messages[1].content).toEqual([
    { type: 'text', text: 'Extract DOZAD card details. Hint: foil' },
    { type: 'image_url', image_url: { url: imageDataUrl } },
  ])
})

test.each([
  ['```json\n{"name": "Nami"}\n```', 'Nami'],
  ['Here it is: {"name": "Nami"}. Anything else?', 'Nami'],
  ['I cannot read this } card {', null],
  ['[{"name": "Nami"}]', null],
  ['null', null],
])('the reply %j names %s', async (reply, name) => {
  gateway.reply(reply)
  expect((await read()).name).toBe(name)
})

test("an error quotes the start of the gateway's response, but never the key", async () => {
  gateway.answer(429, `Slow down, the-key ${'.'.repeat(300)}`)
  await expect(read()).rejects.toThrow(/^AI gateway error 429: Slow down, \[hidden\] \.{180}$/)
})

test.each(['AI_GATEWAY_URL', 'BRENVIK_API_KEY'])('without %s nothing is sent', async (setting) => {
  vi.stubEnv(setting, '')
  await expect(read()).rejects.toThrow('AI gateway is not configured.')
  expect(gateway.requests).toEqual([])
})
