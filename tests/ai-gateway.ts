import { listen } from '../local-backend/testing/listen.ts'

export interface GatewayRequest {
  authorization: string | null
  body: {
    model: string
    temperature: number
    response_format: { type: string }
    messages: [
      { role: string; content: string },
      { role: string; content: { type: string; text?: string; image_url?: { url: string } }[] },
    ]
  }
}

/** Starts a mock AI gateway, which returns what the test has queued and records the requests. */
export async function startAiGateway(port = 0) {
  const requests: GatewayRequest[] = []
  const answers: Response[] = []
  const { url, close } = await listen(async (request) => {
    if (request.method !== 'POST' || new URL(request.url).pathname !== '/v1/chat/completions') {
      return new Response('No such address', { status: 404 })
    }
    const body = (await request.json()) as GatewayRequest['body']
    requests.push({ authorization: request.headers.get('authorization'), body })
    return answers.shift() ?? new Response('The test prepared no answer', { status: 500 })
  }, port)

  return {
    url,
    close,
    requests,
    /** Queues a reply of the model: a string as it is, anything else as JSON. */
    reply(reply: unknown) {
      const content = typeof reply === 'string' ? reply : JSON.stringify(reply)
      answers.push(Response.json({ choices: [{ message: { role: 'assistant', content } }] }))
    },
    /** Queues a response of the gateway itself, instead of a reply. */
    answer: (status: number, text: string) => void answers.push(new Response(text, { status })),
  }
}
