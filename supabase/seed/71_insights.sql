-- `all_time`, since no demo set is from this year. The snapshots are generated once the cards have their pictures.
update public.insight_grading_upside_settings set visibility = 'public', scope = 'all_time' where id;

-- A cheap card with an expensive slab, for the category "hidden".
update public.pokemon_scrydex_prices set market_price = 230, low_price = 190
where scrydex_card_id = 'sv3pt5-173' and company = 'PSA' and grade = '10';
