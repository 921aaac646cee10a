/**
 * The columns of a listing that pages use, for a `select`. A plain `*` is refused, because it includes the
 * staff's notes and the seller's price limits. These can be read from the views `listing_staff_notes` and
 * `listing_price_limits`.
 */
export const LISTING_COLUMNS = `
  id, seller_id, created_at, updated_at, seller_active_at, title, description, category, game, condition, language,
  location, set_name, set_code, card_name, card_number, picked_card, picked_game, card_id, card_set, print,
  rarity, foil_type, grading_company, grade, cert_number, label_type, slab_condition, sealed_product_type,
  seal_condition, price, previous_price, price_dropped_at, show_sold_price, quantity_total, quantity_available,
  quantity_sold, gcash_accepted, maya_accepted, downpayment_accepted, reservation_available,
  shipping_available, ships_lbc, ships_jnt, ships_lalamove, same_day_delivery, shipping_notes,
  meetup_available, meetup_locations, ref_collectr_url, ref_ebay_url, ref_pricecharting_url,
  ref_yuyutei_url, ref_custom_note, market_reference_enabled, market_reference_game,
  market_reference_card_id, market_reference_card_name, market_reference_card_code,
  market_reference_php, market_reference_source_currency, market_reference_source_amount,
  market_reference_variant, market_reference_variant_key, market_reference_condition, market_reference_type,
  market_reference_label, market_reference_snapshot_at, pricing_mode, market_link_percentage,
  market_link_computed_price, market_link_status, market_link_update_mode, auto_pricing_status,
  last_market_reference_checked_at, last_auto_priced_at, status, approved_at, rejection_reason,
  sold_at, sale_confirmation_status, reserved_until, reserved_for_username, reserved_note,
  allow_backup_inquiries, bumped_at, listed_at, last_edited_at, edit_history, view_count, only_views_changed,
  is_featured, is_trending, is_suspicious, is_duplicate_of, auto_flagged_reasons, price_anomaly_score,
  thumbnail_url, showcase_priority, showcase_pinned_at, showcase_until, showcase_desktop_crop,
  showcase_mobile_crop
` as const

/** The columns by which tiles are rendered and ranked, from the view `browse_listings`. */
export const TILE_COLUMNS = `
  id, title, price, previous_price, price_dropped_at, show_sold_price, game, category, condition, language,
  grading_company, grade, set_name, rarity, quantity_available, status, sale_confirmation_status, created_at,
  bumped_at, sold_at, view_count, is_featured, is_trending, thumbnail_url, image_url, seller_verified, seller_tier
` as const
