create table public.op_yuyutei_variant_mappings (
  id uuid primary key default gen_random_uuid(),
  base_card_code text not null,
  -- The code of the printing in dozad_cards.
  holvane_card_id text not null,
  source_url text not null,
  rarity_section text not null,
  yuyutei_variant_index integer not null default 1,
  yuyutei_image_url text,
  -- No reference: a sync may store the tile anew, and the mapping holds for it all the same.
  yuyutei_price_row_id uuid,
  confidence numeric not null default 1,
  mapping_status text not null default 'manual',
  created_by uuid references public.profiles (id) on delete set null,
  unique (base_card_code, source_url, rarity_section, yuyutei_variant_index)
);
comment on table public.op_yuyutei_variant_mappings is
  'Which printing a tile of the shop prices: the shop lists them all under the base code. A tile without a row here '
  'prices the base card.';

alter table public.op_yuyutei_variant_mappings enable row level security;
revoke all on public.op_yuyutei_variant_mappings from anon, authenticated;
