-- The games that admins let the computer play against itself on the practice board.

create table public.ai_game_traces (
  id uuid primary key default gen_random_uuid(),
  batch_id uuid not null,
  game_index integer not null check (game_index >= 0),
  matchup_label text check (char_length(matchup_label) <= 255),
  player_first boolean not null,
  winner text check (winner in ('player', 'enemy')),
  outcome text not null check (char_length(outcome) between 1 and 64),
  total_turns integer not null check (total_turns between 0 and 1000),
  runner_version text not null default 'v1' check (char_length(runner_version) <= 32),
  turns jsonb not null check (jsonb_typeof(turns) = 'array'),
  final_state jsonb not null default '{}' check (jsonb_typeof(final_state) = 'object'),
  created_at timestamptz not null default now()
);
comment on table public.ai_game_traces is
  'One game of the AI test runner with all its turns, for study outside the app. Only the service role reaches it.';

create index ai_game_traces_batch on public.ai_game_traces (batch_id, game_index);

alter table public.ai_game_traces enable row level security;
revoke all on public.ai_game_traces from anon, authenticated;
