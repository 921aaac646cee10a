/*
 * Turns a photo of a card into a set of details for a form. The photo goes to the AI gateway with
 * a fixed instruction, and each field of the reply is then read separately, because the gateway
 * doesn't validate them.
 */
import { askGateway } from '@/lib/providers/ai-gateway/ai-gateway.server'
import { pickNum, pickText } from '@/lib/providers/lenient-readers'

/**
 * The keys named here must match those read from `raw` below. If one is renamed only here, its
 * field is lost without an error.
 */
const INSTRUCTION = `You are a text extractor for One Piece Card Game cards. You receive one card image.
Answer with one JSON object that has exactly these keys:
- cardCode: the card code, such as "OP06-106", or null when it cannot be read
- name: the card name in English, or null
- set: the set name, such as "Wings of the Captain", or null
- type: one of "LEADER", "CHARACTER", "EVENT", "STAGE", "DON!!", or null
- color: one of "Red", "Blue", "Green", "Purple", "Black", "Yellow", or a hyphenated combination, or null
- cost: the cost as an integer (the life for a leader), or null
- power: an integer, or null
- counter: an integer, 0, 1000 or 2000, or null
- rarity: one of "L", "C", "UC", "R", "SR", "SEC", "P", or null
- family: the trait line, such as "Straw Hat Crew/Supernovas", or null
- effect: the full printed effect text, exactly as shown, or null
- rawText: all visible text joined, for debugging
Return the JSON object alone, with no prose and no markdown fences.`

/**
 * Text of nothing but spaces becomes null.
 */
const readText = (value: unknown) => pickText(value)?.trim() || null
const readCapitals = (value: unknown) => readText(value)?.toUpperCase() ?? null

/** Lets an AI model read a card's details from a photo. Saves nothing, since an admin corrects them first. */
export async function readCardPhoto({ imageDataUrl, hint }: { imageDataUrl: string; hint?: string }) {
  const text = hint
    ? `Extract DOZAD card details. Hint: ${hint}`
    : 'Extract DOZAD card details from this image.'
  const answer = await askGateway({
    system: INSTRUCTION,
    temperature: 0.1,
    parts: [
      { type: 'text', text },
      { type: 'image_url', image_url: { url: imageDataUrl } },
    ],
  })
  // `askGateway` returns HTTP errors instead of throwing them, so they are raised here.
  if (!answer.ok) throw new Error(`AI gateway error ${answer.status}: ${answer.text.slice(0, 200)}`)

  // An unreadable reply isn't an error: `raw` is then empty, as if nothing had been recognised on
  // the photo.
  const { raw } = answer
  // Codes, types and rarities are put in capitals, so "op06-106" becomes "OP06-106". The values
  // that the instruction allows aren't enforced, so a type outside its list is returned too.
  return {
    cardCode: readCapitals(raw.cardCode),
    name: readText(raw.name),
    set: readText(raw.set),
    type: readCapitals(raw.type),
    color: readText(raw.color),
    cost: pickNum(raw.cost),
    power: pickNum(raw.power),
    counter: pickNum(raw.counter),
    rarity: readCapitals(raw.rarity),
    family: readText(raw.family),
    effect: readText(raw.effect),
    rawText: readText(raw.rawText),
  }
}

export type CardReading = Awaited<ReturnType<typeof readCardPhoto>>
