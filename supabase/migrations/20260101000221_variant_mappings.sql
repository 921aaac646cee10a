create table public.op_yuyutei_variant_mappings (
  id uuid primary key default gen_random_uuid(),
  base_card_code text not null,
  -- The code of the printing in dozad_cards.
  holvane_card_id text not null,
  source_url text not null,
  rarity_section text not null,
  yuyutei_variant_index integer not null default 1,
  yuyutei_image_url text,
  -- No foreign key: a sync may store the tile under a new id, and the mapping still applies.
  yuyutei_price_row_id uuid,
  confidence numeric not null default 1,
  mapping_status text not null default 'manual',
  created_by uuid references public.profiles (id) on delete set null,
  unique (base_card_code, source_url, rarity_section, yuyutei_variant_index)
);
comment on table public.op_yuyutei_variant_mappings is
  'Which printing the price of a shop tile is for, since the shop lists all printings under the base code. Without a '
  'row here, the price is for the base card.';

alter table public.op_yuyutei_variant_mappings enable row level security;
revoke all on public.op_yuyutei_variant_mappings from anon, authenticated;
