/*
 * Compares the access rights that the finished schema gives in PostgreSQL with lists written out
 * here, by asking the system catalogs and not by trying out requests. Two in-memory databases are
 * built once: one from the plain schema, one with the older default grants added early on. The
 * rights tests run on both and expect the same result, so the schema cannot rely on either set of
 * defaults. The later tests look at row-level security, search paths, keys, constraints and write
 * limits in the first database alone. Queries return one row for each finding, compared with a
 * list or with an empty array.
 */
import { afterAll, describe, expect, test } from 'vitest'
import type { Database } from '../../../local-backend/database/database.ts'
import { buildMemoryDatabase, openMemoryDatabase } from '../../../local-backend/database/open-database.ts'
import { PLATFORM, readSchema } from '../../../local-backend/database/schema.ts'

/** Hosted projects from before May 2026 grant these roles all rights to new objects, later ones none. */
const OLD_DEFAULTS = ['tables', 'sequences', 'functions'].map(
  (kind) =>
    `alter default privileges in schema public grant all on ${kind} to anon, authenticated, service_role;`,
)

/**
 * Default privileges apply only to objects created after the statement, so the place in the schema
 * decides the outcome. At the end of the list, these grants would reach no existing table, and
 * both projects would hold the same rights.
 */
async function openOldProject(): Promise<Database> {
  const schema = readSchema()
  // A delete count of 0 inserts the entry without replacing one. If PLATFORM had three entries,
  // this one would land at index 3, right behind them.
  schema.splice(PLATFORM.length, 0, { name: 'old-defaults.sql', sql: OLD_DEFAULTS.join('\n') })
  return (await buildMemoryDatabase(schema)).database
}

/**
 * Both databases open at the top level because describe.each takes them as values while the tests
 * are being collected. A beforeAll hook runs later, so the table would hold undefined. The tests
 * share them and only read.
 */
const newProject = await openMemoryDatabase()
const oldProject = await openOldProject()
afterAll(async () => {
  await newProject.close()
  await oldProject.close()
})

/**
 * Row is a promise by the caller and is not checked against the result, so the column names in the
 * SQL must match it.
 */
const readRows = async <Row>(database: Database, sql: string) =>
  (await database.query<Row & object>(sql)).rows

// All rights to tables. The test fails if a migration forgets to revoke or grant one. RLS and triggers
// restrict these rights further.
const TABLES = `
  auction_images           visitors: select              members: select
  auction_watches                                        members: select insert(auction_id, user_id) delete
  auctions                 visitors: select              members: select
  badge_definitions        visitors: select              members: select
  bids                     visitors: select              members: select insert(amount, auction_id, bidder_id, id, is_buy_now)
  blocked_users                                          members: select insert(blocked_id, blocker_id) delete
  breaker_access           visitors: select              members: select insert(user_id) update(verified) delete
  breaker_applications                                   members: select insert(bio, breaker_name, follower_count, games, id, platform, profile_url, sample_url, user_id) update(review_notes, status) delete
  breaker_follows                                        members: select insert(breaker_id, user_id) delete
  breaker_totals           visitors: select              members: select
  breaks                   visitors: select              members: select insert(breaker_id, description, ends_at, game, id, platform, starts_at, status, stream_url, thumbnail_url, title) update(status)
  browse_listings          visitors: select              members: select
  card_price_alerts                                      members: select insert(alert_type, card_code, currency, enabled, move_pct, rarity_section, threshold_amount, user_id, variant_index, watch_id) update(enabled, move_pct, watch_id) delete
  card_watches                                           members: select insert(alert_above_php, alert_below_php, card_key, card_number, name, rarity_section, set_code, user_id, variant_index) update(alert_above_php, alert_below_php, card_key, card_number, name, rarity_section, set_code, user_id, variant_index) delete
  deal_events                                            members: select
  deals                                                  members: select
  dozad_cards              visitors: select              members: select insert update delete
  dozad_effect_coverage_scans                            members: select insert(cards_scanned, coverage_pct, created_by, duration_ms, fully_automated, manual, partial, payload, unsupported)
  dozad_missing_cards                                    members: select update(notes, resolved_at, resolved_by, status) delete
  event_reports                                          members: select insert(event_id, id, reason, reporter_id)
  events                   visitors: select              members: select insert(city, description, ends_at, entry_fee, event_type, external_url, id, organizer_id, region, starts_at, title, venue)
  lf_follows                                             members: select insert(lf_post_id, user_id) delete
  lf_posts                 visitors: select              members: select insert(bounty_active, budget_max, budget_min, cash_ready, category, description, game, id, language, location, meetup_available, preferred_condition, preferred_grade, preferred_grading_company, reference_image_url, shipping_accepted, title, urgent, user_id) update(status) delete
  lf_saves                                               members: select insert(lf_post_id, user_id) delete
  lf_totals                visitors: select              members: select
  listing_images           visitors: select              members: select insert delete
  listing_interest                                       members: select insert(listing_id, user_id) delete
  listing_price_history                                  members: select
  listing_price_limits                                   members: select
  listing_staff_notes                                    members: select
  listing_totals           visitors: select              members: select
  listings                 visitors: select(all but admin_notes, auto_pricing_pause_reason, market_link_max_ceiling, market_link_min_floor, past_rejection_reason, price_raised_at)  members: select(all but admin_notes, auto_pricing_pause_reason, market_link_max_ceiling, market_link_min_floor, past_rejection_reason, price_raised_at) insert update(admin_notes, category, condition, description, game, grade, grading_company, is_featured, is_suspicious, is_trending, language, last_edited_at, location, market_reference_variant, market_reference_variant_key, meetup_available, price, quantity_available, quantity_total, ref_collectr_url, ref_custom_note, ref_ebay_url, ref_pricecharting_url, ref_yuyutei_url, rejection_reason, shipping_available, shipping_notes, showcase_desktop_crop, showcase_mobile_crop, showcase_pinned_at, showcase_priority, showcase_until, status, thumbnail_url, title) delete
  messages                                               members: select insert(address_card, body, id, image_url, listing_id, recipient_id, sender_id) update(read_at)
  meta_coverage_reports                                  members: select insert(avg_coverage_pct, batch_name, created_by, deck_count, lowest_confidence_deck, payload, top_unsupported_card) delete
  moderation_logs                                        members: select
  most_watched_card        visitors: select              members: select
  my_saved_decks                                         members: select
  notification_prefs                                     members: select insert update(auctions, lf, marketplace, messages, promotions, push_enabled, reviews, updated_at, user_id)
  notifications                                          members: select insert(body, link, listing_id, related_user_id, title, type, user_id) update(read_at)
  offers                                                 members: select
  op_portfolio_holdings                                  members: select insert(acquired_at, card_code, condition, cost_basis_php, id, notes, quantity, rarity_section, user_id, variant_index) update(acquired_at, condition, cost_basis_php, notes, quantity) delete
  op_yuyutei_prices        visitors: select              members: select
  op_yuyutei_sets          visitors: select              members: select
  open_lf_posts            visitors: select              members: select
  pokemon_cards            visitors: select              members: select
  pokemon_scrydex_cards                                  members: select
  pokemon_scrydex_prices                                 members: select
  pokemon_sets             visitors: select              members: select
  portfolio_holdings                                     members: select insert(acquired_at, card_code, card_name, card_number, cert_number, condition, cost_basis_php, game, grade, grade_designation, graded_reference_price_captured_at, graded_reference_price_php, graded_reference_price_source, grading_company, id, image_url, item_type, language, notes, quantity, rarity, reference_price_captured_at, reference_price_php, reference_price_source, set_code, user_id, variant_key) update(acquired_at, condition, cost_basis_php, graded_reference_price_captured_at, graded_reference_price_php, graded_reference_price_source, notes, quantity, reference_price_captured_at, reference_price_php, reference_price_source) delete
  portfolio_shares                                       members: select update(is_active)
  pregrade_centering_calibration                         members: insert(ai_guides, ratios, scan_id, side, user_guides, user_id)
  pregrade_feedback                                      members: select insert(accuracy, false_positive_flags, id, missed_flags, notes, reviewer_id, scan_id)
  pregrade_scans                                         members: select insert(call_id, id, metadata)
  profiles                 visitors: select              members: select update(avatar_url, banned, bio, display_name, favorite_games, location, preferred_meetup_area, preferred_shipping, seller_tier, shadow_banned, successful_deals_override, verified)
  push_fanout_attempts                                   members: select
  ratings                  visitors: select              members: select
  reports                                                members: select insert(details, id, listing_id, reason, reporter_id) update(status)
  running_auctions         visitors: select              members: select
  sale_staff_notes                                       members: select
  saved_decks              visitors: select(all but user_id)  members: select(all but user_id) insert(deck_json, deck_name, format, id, leader_code, leader_name, notes, published_at, source, source_deck_id, tags, visibility) update(deck_json, deck_name, format, leader_code, leader_name, notes, published_at, source, tags, visibility) delete
  saved_searches                                         members: select insert(filters, id, name, notify, type, user_id, word_forms) update(name, notify) delete
  search_events            visitors: insert(query, user_id)  members: select insert(query, user_id)
  seller_follows                                         members: select insert(seller_id, user_id) update(muted) delete
  seller_preferences                                     members: select insert update(downpayment_accepted, gcash_accepted, maya_accepted, meetup_available, meetup_locations, reservation_available, same_day_delivery, shipping_available, shipping_notes, ships_jnt, ships_lalamove, ships_lbc, show_sold_price, user_id) delete
  seller_strikes                                         members: select
  seller_updates           visitors: select              members: select insert(body, id, image_url, seller_id, update_type) delete
  seller_verifications                                   members: select insert(gcash_qr_url, government_id_url, id, id_type, legal_age_confirmed, selfie_url, social_link, status, user_id) update(review_notes, status)
  showcase_items           visitors: select              members: select insert(back_image_url, caption, card_number, game, id, image_url, label, listing_id, set_name, thumbnail_url, title, user_id) update(is_featured) delete
  sold_archive             visitors: select              members: select
  top_game_of_week         visitors: select              members: select
  top_lf_category          visitors: select              members: select
  transaction_reviews      visitors: select              members: select insert(comment, id, reviewee_id, reviewer_id, reviewer_role, sale_id, stars, tags) update(comment, hidden, hidden_reason, stars, tags)
  user_addresses                                         members: select insert(address_line, city, contact_number, full_name, id, is_default, label, postal_code, province, user_id) update(address_line, city, contact_number, full_name, is_default, label, postal_code, province, user_id) delete
  user_badges              visitors: select              members: select
  user_interest_profile                                  members: select
  user_interest_signals                                  members: insert(category, game, meta, set_name, signal_type, target_id, user_id)
  user_push_tokens                                       members: select
  user_roles                                             members: select
  user_trust_stats         visitors: select              members: select
  verified_sales                                         members: select(all but admin_notes) insert update(admin_notes, admin_status, buyer_confirmed, buyer_rejected, buyer_response_notes, excluded_at, excluded_from_market, reviewed_at)
  verified_sales_public    visitors: select              members: select
  wishlists                                              members: select insert(listing_id, user_id) delete`

/**
 * All functions that visitors and members can call. Those marked "definer" have more rights than their
 * caller.
 */
const FUNCTIONS = `
  add_seller_strike (definer)           members
  answer_offer (definer)                members
  bump_listing (definer)                members
  can_create_events                     visitors members
  close_overdue_breaks (definer)        visitors members
  count_card_watchers (definer)         visitors members
  count_waiting (definer)               members
  counter_offer (definer)               members
  delete_pregrade_scan (definer)        members
  end_pregrade_call (definer)           members
  escalate_report (definer)             members
  find_card                             visitors members
  find_listed_card                      visitors members
  get_admin_analytics (definer)         members
  get_admin_stats (definer)             members
  get_seller_follower_count (definer)   visitors members
  get_user_deal_counts                  visitors members
  get_user_trust_indicators (definer)   visitors members
  increment_listing_views (definer)     visitors members
  is_admin                              visitors members
  list_conversations                    members
  list_thread                           members
  log_admin_action (definer)            members
  make_offer (definer)                  members
  one_piece_tiles                       visitors members
  refine_pregrade_centering (definer)   members
  replace_price_alerts                  members
  report_missing_cards (definer)        members
  require_not_banned                    visitors members
  reserve_listing (definer)             members
  resume_auto_pricing (definer)         members
  review_pregrade_scan (definer)        members
  save_listing                          members
  search_one_piece_cards                visitors members
  search_pokemon_cards                  visitors members
  set_user_role (definer)               members
  settle_ended_auctions (definer)       visitors members
  start_auction (definer)               members
  start_pregrade_call (definer)         members
  submit_listing                        members
  unreserve_listing (definer)           members
  update_deal_state (definer)           members`

/**
 * Brings the aligned lists into the form that the queries return: each line becomes an entry, and
 * runs of spaces shrink to one. The gap between "auction_watches" and "members: select" becomes a
 * single space, so the columns can be realigned freely. The order of lines and of column names
 * stays and is part of the comparison.
 */
const lines = (text: string) =>
  text
    .trim()
    .split(/\s*\n\s*/)
    .map((line) => line.replaceAll(/\s+/g, ' '))
/**
 * A piece of SQL for a from clause, which pairs each catalog row with both roles. PostgreSQL knows
 * them by role, the lists by name. The place puts visitors before members, which sorting by name
 * would reverse.
 */
const ROLES = `(values (1, 'anon', 'visitors'), (2, 'authenticated', 'members')) as r (place, role, name)`

// On the old project, a default grant that was not revoked shows up as an extra right. On the new
// one, a forgotten explicit grant shows up as a missing one.
describe.each([
  ['a new project', newProject],
  ['a project from before May 2026', oldProject],
])('on %s', (_, database) => {
  // A relation on which neither role holds a right yields no line, so leaving it out of TABLES
  // asserts that both are shut out. Views, materialized views and foreign tables count as well as
  // tables, so a new view needs an entry as soon as one of the roles can read it.
  test('visitors and members hold exactly these rights on tables and views', async () => {
    // For select, insert and update, the query asks for the right to the whole relation, then
    // gathers the columns with and without it. A whole right prints as the bare word. Otherwise
    // the granted columns are printed, or for select the closed ones if their list has fewer
    // characters: on saved_decks that list is "user_id", 7 characters, which gives "select(all but
    // user_id)". The four remaining rights are tested for the whole relation and sort last.
    const rows = await readRows<{ line: string }>(
      database,
      `
    with rights as (
      select c.relname as name, r.place, r.name as who, k.place as kind_place, k.kind,
        has_table_privilege(r.role, c.oid, k.kind) as is_whole,
        (select string_agg(a.attname, ', ' order by a.attname) from pg_attribute a
          where a.attrelid = c.oid and a.attnum > 0 and not a.attisdropped
            and has_column_privilege(r.role, c.oid, a.attnum, k.kind)) as granted,
        (select string_agg(a.attname, ', ' order by a.attname) from pg_attribute a
          where a.attrelid = c.oid and a.attnum > 0 and not a.attisdropped
            and not has_column_privilege(r.role, c.oid, a.attnum, k.kind)) as closed
      from pg_class c, ${ROLES}, (values (1, 'select'), (2, 'insert'), (3, 'update')) as k (place, kind)
      where c.relnamespace = 'public'::regnamespace and c.relkind in ('r', 'p', 'v', 'm', 'f')
      union all
      select c.relname, r.place, r.name, 4, k.kind, true, null, null
      from pg_class c, ${ROLES}, (values ('delete'), ('truncate'), ('references'), ('trigger')) as k (kind)
      where c.relnamespace = 'public'::regnamespace and c.relkind in ('r', 'p', 'v', 'm', 'f')
        and has_table_privilege(r.role, c.oid, k.kind)
    ), listed as (
      select name, place, who || ': ' || string_agg(kind || case
        when is_whole then ''
        when char_length(closed) < char_length(granted) and kind = 'select' then '(all but ' || closed || ')'
        else '(' || granted || ')' end, ' ' order by kind_place) as text
      from rights where is_whole or granted is not null
      group by name, place, who
    )
    select name || ' ' || string_agg(text, ' ' order by place) as line from listed group by name order by name`,
    )
    // TABLES contains no truncate, references or trigger, so a leftover blanket grant fails here
    // even if the other rights are correct. Names sort by bytes, with the underscore before
    // lowercase letters: listing_totals comes before listings, and a new entry must follow that
    // order.
    expect(rows.map(({ line }) => line)).toEqual(lines(TABLES))
  })

  // By PostgreSQL's own default, everyone may execute a new function, so one whose execute right
  // is not revoked appears here for visitors and members. The "definer" marker makes a change of
  // that property fail the test too.
  test('they may call exactly these functions, and touch no sequence', async () => {
    // Grouping by oid gives each overload its own line: a second callable find_card with other
    // parameters would make the name appear twice and fail the comparison.
    const functions = await readRows<{ line: string }>(
      database,
      `
    select p.proname || case when p.prosecdef then ' (definer)' else '' end || ' '
      || string_agg(r.name, ' ' order by r.place) as line from pg_proc p, ${ROLES}
    where p.pronamespace = 'public'::regnamespace and has_function_privilege(r.role, p.oid, 'execute')
    group by p.oid, p.proname order by p.proname`,
    )
    expect(functions.map(({ line }) => line)).toEqual(lines(FUNCTIONS))
    // With a comma-separated list, has_sequence_privilege is true if the role holds at least one
    // of the rights. A role with just select on a sequence would already add a row.
    expect(
      await readRows(
        database,
        `select c.relname from pg_class c, ${ROLES}
      where c.relnamespace = 'public'::regnamespace and c.relkind = 'S'
        and has_sequence_privilege(r.role, c.oid, 'usage, select, update')`,
      ),
    ).toEqual([])
  })

  // The reverse of the tests above: the query collects what the service role lacks. On a new
  // project this catches a table or function without an explicit grant, which the old defaults
  // would cover up.
  test('the service role may use everything', async () => {
    // Views and foreign tables need only select here, while ordinary and partitioned tables need
    // insert, update and delete too. These three are tested one by one and joined with bool_and,
    // because a comma-separated list would pass with just one of them. Insert and update without
    // delete give true, true, false, so the table is reported.
    expect(
      await readRows(
        database,
        `
        select relname as name from pg_class where relnamespace = 'public'::regnamespace and (
          relkind in ('r', 'p', 'v', 'm', 'f') and not has_table_privilege('service_role', oid, 'select')
          or relkind in ('r', 'p') and not (
            select bool_and(has_table_privilege('service_role', oid, kind))
            from unnest('{insert,update,delete}'::text[]) kind)
          or relkind = 'S' and not has_sequence_privilege('service_role', oid, 'usage'))
        union all
        select proname from pg_proc
        where pronamespace = 'public'::regnamespace and not has_function_privilege('service_role', oid, 'execute')`,
      ),
    ).toEqual([])
  })
})

// One project is enough, since the two differ in default grants, which do not touch row-level
// security or function settings. A "definer" function runs with its owner's rights, so if it took
// the search path from its caller, the caller could decide which object an unqualified name means.
test('every table has row-level security, and every function with higher rights a fixed search path', async () => {
  // For a function without settings, proconfig is null, and a comparison with null would drop the
  // row instead of reporting it. The coalesce turns null into an empty array, so such a function
  // is found. The setting must match the quoted text exactly, so another fixed path is reported
  // too.
  expect(
    await readRows(
      newProject,
      `
      select relname as name from pg_class
      where relnamespace = 'public'::regnamespace and relkind in ('r', 'p') and not relrowsecurity
      union all
      select proname from pg_proc
      where pronamespace in ('public'::regnamespace, 'private'::regnamespace) and prosecdef and not 'search_path=""' = any (coalesce(proconfig, '{}'))`,
    ),
  ).toEqual([])
})

// A foreign key check takes a key share lock on the row it refers to. An ordinary update does not
// conflict with that, but one that changes a key column takes a stronger lock, and inserts that
// refer to the row must then wait until the transaction ends.
test('no member can update a key that rows of others refer to, which would block their inserts', async () => {
  // PostgreSQL treats a column as a key for this lock if it belongs to a unique index that a
  // foreign key could use, which is why partial and expression indexes are skipped. The table must
  // also be the target of some foreign key, though not necessarily through the same column.
  // Without distinct, a column in two such indexes would appear twice.
  const keys = await readRows<{ line: string }>(
    newProject,
    `
    select distinct c.relname || '.' || a.attname as line
    from pg_index i join pg_class c on c.oid = i.indrelid join pg_attribute a on a.attrelid = c.oid and a.attnum = any (i.indkey)
    where c.relnamespace = 'public'::regnamespace and i.indisunique and i.indpred is null and i.indexprs is null
      and exists (select from pg_constraint k where k.confrelid = c.oid and k.contype = 'f')
      and has_column_privilege('authenticated', c.oid, a.attnum, 'update')
    order by 1`,
  )
  // Harmless, since only the member's own price alerts refer to a watch.
  expect(keys.map(({ line }) => line)).toEqual(['card_watches.card_key', 'card_watches.user_id'])
})

/** Columns that the database computes, whatever a client sends. */
const OVERWRITTEN = `
  card_watches.card_id
  dozad_cards.search_text
  listings.card_id
  listings.card_set
  listings.print
  listings.search_text
  verified_sales.card_id
  verified_sales.card_number
  verified_sales.category
  verified_sales.condition
  verified_sales.game
  verified_sales.language
  verified_sales.print
  verified_sales.search_text
  verified_sales.set_name
  verified_sales.suspicion_flags`

// A type length of -1 marks values of variable size, such as text, arrays and jsonb. A type
// modifier of -1 means that no length was declared, so a varchar(40) column is skipped, as its
// type sets the bound. The numeric type also varies in size and is left out by name. System
// columns have fixed sizes and need no filter.
test('every text, list and JSON value that a client writes has a constraint for its size', async () => {
  // The right to insert or to update a column is enough to include it. Besides check constraints
  // that name the column, foreign keys count, since their values must already exist in the other
  // table.
  const unbounded = await readRows<{ line: string }>(
    newProject,
    `
    select c.relname || '.' || a.attname as line
    from pg_class c join pg_attribute a on a.attrelid = c.oid join pg_type t on t.oid = a.atttypid
    where c.relnamespace = 'public'::regnamespace and c.relkind in ('r', 'p') and not a.attisdropped
      and t.typlen = -1 and a.atttypmod = -1 and t.typname <> 'numeric'
      and has_column_privilege('authenticated', c.oid, a.attnum, 'insert, update')
      and not exists (
        select from pg_constraint k where k.conrelid = c.oid and k.contype in ('c', 'f') and a.attnum = any (k.conkey))
    order by 1`,
  )
  // Members may insert whole rows into listings, so listings.search_text counts as writable
  // although the database computes it; OVERWRITTEN takes such columns out again. The filter works
  // in one direction: an entry that the query does not return has no effect.
  expect(unbounded.map(({ line }) => line).filter((line) => !lines(OVERWRITTEN).includes(line))).toEqual([])
})

/**
 * Tables without write limits: those with one row for each member, staff's own, and notifications. Members
 * can only insert test notifications, which have a separate limit.
 */
const UNLIMITED = `
  breaker_access
  dozad_cards
  dozad_effect_coverage_scans
  meta_coverage_reports
  notification_prefs
  notifications
  seller_preferences`

// The right to insert a single column is enough for a table to count, so partial grants such as
// the one on bids are included. A table that neither role can insert into, such as ratings, needs
// no limit.
test('inserts into all but the listed tables have limits for each request and each hour', async () => {
  const unlimited = await readRows<{ line: string }>(
    newProject,
    `
    select c.relname as line from pg_class c
    where c.relnamespace = 'public'::regnamespace and c.relkind in ('r', 'p')
      and (has_any_column_privilege('authenticated', c.oid, 'insert') or has_any_column_privilege('anon', c.oid, 'insert'))
      and not exists (select from private.write_limits l where l.table_name = c.relname)
    order by 1`,
  )
  // Here the lists must match in both directions. Giving notifications a row in
  // private.write_limits fails the test until the name leaves UNLIMITED, and a new table open to
  // inserts fails it until it has a limit or an entry.
  expect(unlimited.map(({ line }) => line)).toEqual(lines(UNLIMITED))
})
