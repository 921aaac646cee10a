/**
 * The columns of a sale that the pages of its parties and of staff use, for a `select`. A plain `*` fails,
 * since the table also contains the staff's notes. Staff read those from the view `sale_staff_notes`.
 */
export const SALE_COLUMNS = `
  id, public_id, source, listing_id, auction_id, seller_id, buyer_id, title, game, category, set_name, card_number, language,
  condition, final_price, currency, show_sold_price, transaction_type, notes, seller_confirmed, buyer_confirmed,
  buyer_rejected, buyer_response_notes, verified_at, earns_trust, admin_status, suspicion_flags, excluded_from_market,
  excluded_at, exclusion_reason, reviewed_at, created_at
` as const
