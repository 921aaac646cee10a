-- What Supabase provides before the first migration runs: its roles, its schemas and the functions with which RLS
-- policies identify the caller.
--
-- This file, auth.sql and realtime.sql are applied again whenever they have changed, even to databases with data. So
-- every statement has to be idempotent, and a new column needs `alter table … add column if not exists`.

-- Roles belong to the whole server: its administrator, or another database there, may have created them already.
do $$ begin
  if to_regrole('anon') is null then create role anon nologin noinherit; end if;
  if to_regrole('authenticated') is null then create role authenticated nologin noinherit; end if;
  if to_regrole('service_role') is null then create role service_role nologin noinherit bypassrls; end if;
end $$;

create schema if not exists extensions;
grant usage on schema extensions to anon, authenticated, service_role;
grant usage on schema public to anon, authenticated, service_role;
create extension if not exists pgcrypto with schema extensions;

-- As in Supabase, none of these roles, not even the service role, gets default privileges on objects that are created
-- later. In Supabase projects from before May 2026, all three had every privilege in "public".

-- Throws once a statement has run too long. Supabase's timeout is 3 seconds for visitors and 8 for everybody else. The
-- embedded Postgres has no timer for that, so costly reads call this for every row. Its low cost makes Postgres check
-- it before their filters.
create or replace function extensions.require_time_left() returns boolean language plpgsql cost 0.01 as $$
begin
  if clock_timestamp() - now() > (case current_user when 'anon' then interval '3 s' else interval '8 s' end) then
    raise exception 'canceling statement due to statement timeout' using errcode = '57014';
  end if;
  return true;
end $$;

-- Auth --------------------------------------------------------------------------------------------------------------

create schema if not exists auth;
grant usage on schema auth to anon, authenticated, service_role;

create or replace function auth.jwt() returns jsonb language sql stable as $$
  select coalesce(nullif(current_setting('request.jwt.claims', true), ''), '{}')::jsonb
$$;
create or replace function auth.uid() returns uuid language sql stable as $$
  select nullif(auth.jwt() ->> 'sub', '')::uuid
$$;
create or replace function auth.role() returns text language sql stable as $$ select auth.jwt() ->> 'role' $$;
create or replace function auth.email() returns text language sql stable as $$ select auth.jwt() ->> 'email' $$;

create table if not exists auth.users (
  id uuid primary key default gen_random_uuid(),
  email text not null,
  encrypted_password text,
  email_confirmed_at timestamptz,
  last_sign_in_at timestamptz,
  raw_app_meta_data jsonb not null default '{}',
  raw_user_meta_data jsonb not null default '{}',
  created_at timestamptz not null default now(),
  updated_at timestamptz not null default now()
);
create unique index if not exists users_email_key on auth.users (lower(email));

-- Storage -----------------------------------------------------------------------------------------------------------

create schema if not exists storage;
grant usage on schema storage to anon, authenticated, service_role;

create table if not exists storage.buckets (
  id text primary key,
  name text not null unique,
  public boolean not null default false,
  file_size_limit bigint,
  allowed_mime_types text[],
  created_at timestamptz not null default now(),
  updated_at timestamptz not null default now()
);
create table if not exists storage.objects (
  id uuid primary key default gen_random_uuid(),
  bucket_id text not null references storage.buckets (id),
  name text not null,
  owner_id text,
  -- Name of the file with the content.
  version uuid not null,
  metadata jsonb not null default '{}',
  created_at timestamptz not null default now(),
  updated_at timestamptz not null default now(),
  last_accessed_at timestamptz not null default now(),
  unique (bucket_id, name)
);
alter table storage.buckets enable row level security;
alter table storage.objects enable row level security;
grant select on storage.buckets to anon, authenticated;
grant select, insert, update, delete on storage.objects to anon, authenticated;
grant all on storage.buckets, storage.objects to service_role;

-- Returns the folders of a file: {a,b} for 'a/b/c.png'.
create or replace function storage.foldername(name text) returns text[] language sql immutable as $$
  select (string_to_array(name, '/'))[1 : cardinality(string_to_array(name, '/')) - 1]
$$;
create or replace function storage.filename(name text) returns text language sql immutable as $$
  select (string_to_array(name, '/'))[cardinality(string_to_array(name, '/'))]
$$;
create or replace function storage.extension(name text) returns text language sql immutable as $$
  select reverse(split_part(reverse(storage.filename(name)), '.', 1))
$$;

-- Realtime ----------------------------------------------------------------------------------------------------------

do $$ begin
  if not exists (select from pg_publication where pubname = 'supabase_realtime') then
    create publication supabase_realtime;
  end if;
end $$;

-- Calls over HTTP ---------------------------------------------------------------------------------------------------

-- Replaces pg_net. The calls contain secrets, so the roles of requests have no rights here.
create schema if not exists net;

create table if not exists net.http_request_queue (
  id bigint generated always as identity primary key,
  url text not null,
  params jsonb not null,
  headers jsonb not null,
  body jsonb not null,
  timeout_milliseconds integer not null
);
comment on table net.http_request_queue is 'Calls that the backend sends once their transaction has committed.';

create or replace function net.http_post(
  url text, body jsonb default '{}', params jsonb default '{}',
  headers jsonb default '{"Content-Type": "application/json"}', timeout_milliseconds integer default 5000
) returns bigint language sql as $$
  select pg_notify('stored_calls', '');
  insert into net.http_request_queue (url, params, headers, body, timeout_milliseconds)
  values (url, params, headers, body, timeout_milliseconds) returning id
$$;
