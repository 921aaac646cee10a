-- Live changes: when a transaction commits, its changes of published tables are sent to the backend, which forwards
-- them to the browsers that may read the rows. Tables without listeners are skipped.

create schema if not exists realtime;

create sequence if not exists realtime.part;

create table if not exists realtime.listened_tables (name text primary key);
comment on table realtime.listened_tables is 'The tables with at least one listener at the moment.';

create or replace function realtime.set_listened_tables(tables jsonb) returns void language sql as $$
  delete from realtime.listened_tables where not tables ? name;
  insert into realtime.listened_tables select jsonb_array_elements_text(tables) on conflict do nothing;
$$;

-- Definer: the roles that change rows have no rights in this schema.
create or replace function realtime.announce_change() returns trigger
language plpgsql security definer set search_path = '' as $$
declare
  change text;
  -- A notification has to be shorter than 8000 bytes, and a character takes up to four of them.
  part_length constant integer := 1900;
  parts integer;
begin
  if not exists (select from realtime.listened_tables where name = tg_table_name) then
    return null;
  end if;
  change := json_build_object('table', tg_table_name, 'type', tg_op, 'record', to_jsonb(new),
    'old_record', to_jsonb(old), 'commit_timestamp', clock_timestamp());
  parts := ceil(char_length(change) / part_length::numeric);
  for part in 1 .. parts loop
    -- The number makes each part unique, because Postgres sends identical notifications only once per transaction.
    perform pg_notify('realtime', concat_ws(' ', nextval('realtime.part'), parts - part,
      substr(change, (part - 1) * part_length + 1, part_length)));
  end loop;
  return null;
end $$;

-- Adds the trigger to all published tables. Called at every start, after the migrations.
create or replace function realtime.watch_published_tables() returns void
language plpgsql set search_path = '' as $$
declare
  watched name;
begin
  for watched in
    select t.tablename from pg_catalog.pg_publication_tables t
    where t.pubname = 'supabase_realtime' and t.schemaname = 'public'
  loop
    execute format(
      'create or replace trigger realtime_announce_change after insert or update or delete on public.%I for each row
       execute function realtime.announce_change()', watched);
  end loop;
end $$;

-- Returns the select policies that apply to a role, as one condition.
create or replace function realtime.read_rule(table_id regclass, viewer_role text) returns text
language sql stable set search_path = public, extensions as $$
  select case
    when r.rolbypassrls or not c.relrowsecurity then 'true'
    else format('(%s) and (%s)',
      coalesce(string_agg(pg_get_expr(p.polqual, c.oid), ' or ') filter (where p.polpermissive), 'false'),
      coalesce(string_agg(pg_get_expr(p.polqual, c.oid), ' and ') filter (where not p.polpermissive), 'true'))
  end
  from pg_class c
  join pg_roles r on r.rolname = viewer_role
  left join pg_policy p on p.polrelid = c.oid and p.polcmd in ('r', '*')
    and (p.polroles = '{0}' or r.oid = any (p.polroles))
  where c.oid = table_id
  group by r.rolbypassrls, c.relrowsecurity
$$;

-- Returns which of these rows each viewer of one role may read, as indexes into both lists. The policies run on the
-- rows as written, not on the table, so deleted rows can be checked, too, and a version that was private when it was
-- written stays private. The condition is planned once for all viewers.
create or replace function realtime.readable_rows(table_name text, viewer_role text, claims_list jsonb, row_list jsonb)
returns table (viewer integer, "row" integer)
language plpgsql set search_path = public, extensions as $$
declare
  claims jsonb;
  readable integer[];
begin
  if exists (select from pg_prepared_statements where name = 'realtime_judge') then
    deallocate realtime_judge;
  end if;
  execute format(
    'prepare realtime_judge as select array_agg(realtime_number - 1)
     from jsonb_array_elements(%L) with ordinality as realtime_rows (realtime_row, realtime_number),
       jsonb_populate_record(null::public.%I, realtime_row) as %2$I
     where %s',
    row_list, table_name, realtime.read_rule(format('public.%I', table_name), viewer_role));

  viewer := 0;
  for claims in select jsonb_array_elements(claims_list) loop
    begin
      perform set_config('request.jwt.claims', claims::text, true), set_config('role', viewer_role, true);
      execute 'execute realtime_judge' into readable;
    exception when others then
      -- If a policy fails for a viewer, they get no rows, just as when they read the table.
      raise warning 'The rows of % can''t be judged for a viewer: %', table_name, sqlerrm;
      readable := null;
    end;
    perform set_config('role', 'none', true);
    foreach "row" in array coalesce(readable, '{}') loop
      return next;
    end loop;
    viewer := viewer + 1;
  end loop;
end $$;

-- The published tables with their columns, and the roles that may read each column.
create or replace view realtime.published_tables as
  select c.relname as name, c.relreplident = 'f' as keeps_old_row,
    (select json_agg(json_build_object('name', a.attname, 'type', t.typname,
        'cast', format_type(a.atttypid, a.atttypmod),
        'isKey', a.attnum = any (coalesce(i.indkey::int2[], '{}')),
        'readers', (select coalesce(json_agg(r.rolname), '[]') from pg_roles r
          where r.rolname in ('anon', 'authenticated', 'service_role')
            and has_column_privilege(r.oid, c.oid, a.attnum, 'select'))) order by a.attnum)
      from pg_attribute a join pg_type t on t.oid = a.atttypid
      where a.attrelid = c.oid and a.attnum > 0 and not a.attisdropped) as columns
  from pg_publication_tables p
  join pg_class c on c.oid = format('%I.%I', p.schemaname, p.tablename)::regclass
  left join pg_index i on i.indrelid = c.oid and i.indisprimary
  where p.pubname = 'supabase_realtime' and p.schemaname = 'public';
