// Replaces the server functions of the card lookup, and counts the requests to the backend.
import { lookUpCard } from '@/lib/decks/lookup/look-up-card.server'

export const catalogue = { rows: [] as { code: string; name: string }[], requests: 0 }

export async function getCardByCode({ data }: { data: { code: string } }) {
  catalogue.requests++
  return catalogue.rows.find(({ code }) => code === data.code) ?? null
}

export async function searchCards({ data }: { data: { query: string; limit: number } }) {
  catalogue.requests++
  return catalogue.rows.filter(({ name }) => name.includes(data.query)).slice(0, data.limit)
}

export const getCardApiBase = async () => process.env.DOZAD_BASE

export const searchOnePieceCards = ({ data }: { data: { cardCode: string } }) => lookUpCard(data)
