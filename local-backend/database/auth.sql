-- The outbox for emails, and all sign-in tables except auth.users. Only the backend itself reads them: the roles of
-- requests have no rights here.

create table if not exists auth.sessions (
  id uuid primary key default gen_random_uuid(),
  user_id uuid not null references auth.users (id) on delete cascade,
  -- Refresh tokens are numbered: this is the number of the one that is valid now.
  refresh_number integer not null default 0,
  created_at timestamptz not null default now()
);
comment on table auth.sessions is 'One row for each device that is signed in; signing out deletes it.';
create index if not exists sessions_user_idx on auth.sessions (user_id);

create table if not exists auth.one_time_tokens (
  token_hash text primary key,
  user_id uuid not null references auth.users (id) on delete cascade,
  purpose text not null check (purpose in ('signup', 'recovery', 'code')),
  code_challenge text,
  expires_at timestamptz not null,
  check ((purpose = 'code') = (code_challenge is not null))
);
comment on table auth.one_time_tokens is 'Mail links and sign-in codes. Using one deletes its row.';
create index if not exists one_time_tokens_user_idx on auth.one_time_tokens (user_id);

create schema if not exists platform;

create table if not exists platform.outbox (
  id bigint generated always as identity primary key,
  sender text not null,
  recipient text not null,
  subject text not null,
  body_text text not null,
  body_html text,
  sent_at timestamptz not null default now()
);
comment on table platform.outbox is 'Every mail that would have left this machine.';
create index if not exists outbox_recipient_idx on platform.outbox (lower(recipient), id desc);

-- Wakes the backend's mail scheduler. Whenever it starts beside an app, the backend adds this as a trigger to the app's
-- mail queue.
create or replace function platform.announce_queued_mail() returns trigger language plpgsql as $$
begin
  perform pg_notify('queued_mail', '');
  return null;
end $$;
