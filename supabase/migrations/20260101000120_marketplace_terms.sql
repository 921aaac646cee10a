-- The values that several tables share. src/data/marketplace.ts has their labels.

create function private.games() returns text[] language sql immutable parallel safe set search_path = '' as $$
  select array['pokemon', 'one_piece', 'gundam', 'riftbound', 'mtg', 'lorcana', 'weiss_schwarz', 'union_arena', 'others']
$$;

create function private.conditions() returns text[] language sql immutable parallel safe set search_path = '' as $$
  select array['brand_new', 'sealed', 'near_mint', 'lightly_played', 'moderately_played', 'heavily_played', 'damaged']
$$;

create function private.languages() returns text[] language sql immutable parallel safe set search_path = '' as $$
  select array['english', 'japanese', 'korean', 'chinese_simplified', 'chinese_traditional', 'asian_english', 'other']
$$;

create function private.locations() returns text[] language sql immutable parallel safe set search_path = '' as $$
  select array['Cebu', 'Manila', 'Davao', 'Bacolod', 'Iloilo', 'Other']
$$;
