-- Mail: the queues between the app's webhook and its sender, and the log of each mail. Queued mails and dead letters
-- contain valid sign-in links, so no client may read anything here, not even an admin's.

create table public.email_queue (
  msg_id bigint generated always as identity primary key,
  queue text not null
    check (queue in ('auth_emails', 'transactional_emails', 'auth_emails_dlq', 'transactional_emails_dlq')),
  message jsonb not null,
  read_ct integer not null default 0,
  enqueued_at timestamptz not null default now(),
  visible_at timestamptz not null default now()
);
comment on table public.email_queue is 'The two queues of mails and their dead letters.';
comment on column public.email_queue.visible_at is 'A mail that a run has taken is hidden from other runs until then.';
create index email_queue_oldest_idx on public.email_queue (queue, msg_id);

alter table public.email_queue enable row level security;
revoke all on public.email_queue from anon, authenticated;
revoke all on sequence public.email_queue_msg_id_seq from anon, authenticated;

create function public.enqueue_email(queue_name text, payload jsonb) returns bigint
language sql set search_path = '' as $$
  insert into public.email_queue (queue, message) values (queue_name, payload) returning msg_id
$$;

-- Takes the oldest visible mails and hides them for `vt` seconds, so that overlapping runs never get the same mail.
create function public.read_email_batch(queue_name text, batch_size integer, vt integer)
returns table (msg_id bigint, read_ct integer, enqueued_at timestamptz, message jsonb)
language sql set search_path = '' as $$
  with oldest as materialized (
    select q.msg_id from public.email_queue q
    where q.queue = queue_name and q.visible_at <= now()
    order by q.msg_id limit batch_size
    for update skip locked
  ), taken as (
    update public.email_queue q set read_ct = q.read_ct + 1, visible_at = now() + make_interval(secs => vt)
    from oldest where q.msg_id = oldest.msg_id
    returning q.msg_id, q.read_ct, q.enqueued_at, q.message
  )
  select * from taken order by 1
$$;

-- Here and in move_to_dlq, `message_id` is the queue's own `msg_id`, not the id inside the mail.
create function public.delete_email(queue_name text, message_id bigint) returns void
language sql set search_path = '' as $$
  delete from public.email_queue where queue = queue_name and msg_id = message_id
$$;

create function public.move_to_dlq(source_queue text, dlq_name text, message_id bigint, payload jsonb) returns void
language sql set search_path = '' as $$
  update public.email_queue set queue = dlq_name, message = payload, read_ct = 0, enqueued_at = now(), visible_at = now()
  where queue = source_queue and msg_id = message_id
$$;

revoke execute on function
  public.enqueue_email(text, jsonb), public.read_email_batch(text, integer, integer),
  public.delete_email(text, bigint), public.move_to_dlq(text, text, bigint, jsonb)
  from public, anon, authenticated;

create table public.email_send_log (
  id uuid primary key default gen_random_uuid(),
  message_id text,
  template_name text not null,
  recipient_email text not null,
  status text not null check (status in ('pending', 'sent', 'failed', 'dlq')),
  error_message text,
  created_at timestamptz not null default now()
);
comment on table public.email_send_log is
  'One row for each event in the life of a mail. "failed" rows count its attempts; a "sent" row stops a second send.';
create index email_send_log_message_idx on public.email_send_log (message_id, status);

alter table public.email_send_log enable row level security;
revoke all on public.email_send_log from anon, authenticated;

create table public.email_send_state (
  id integer primary key default 1 check (id = 1),
  retry_after_until timestamptz,
  batch_size integer check (batch_size > 0),
  send_delay_ms integer check (send_delay_ms >= 0),
  auth_email_ttl_minutes integer check (auth_email_ttl_minutes > 0),
  transactional_email_ttl_minutes integer check (transactional_email_ttl_minutes > 0),
  updated_at timestamptz not null default now()
);
comment on table public.email_send_state is
  'The pause that the mail service asked for, and the pace of sending. A null setting means the app''s default.';

alter table public.email_send_state enable row level security;
revoke all on public.email_send_state from anon, authenticated;

insert into public.email_send_state (id) values (1);
