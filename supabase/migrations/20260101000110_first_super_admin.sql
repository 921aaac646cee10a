-- Makes a confirmed account the first super admin. Only super admins can assign roles, so the first one needs this
-- function, which is called with the service key. Definer: the service role may not read the e-mail addresses in
-- auth.users.
create function public.make_first_super_admin(account_email text) returns void
language plpgsql security definer set search_path = '' as $$
begin
  lock table public.user_roles in share row exclusive mode;
  if exists (select 1 from public.user_roles where role = 'super_admin') then
    raise exception 'There is a super admin already, who gives further roles in the console.';
  end if;
  insert into public.user_roles (user_id, role)
    select id, 'super_admin' from auth.users
    where lower(email) = lower(account_email) and email_confirmed_at is not null;
  if not found then
    raise exception 'No confirmed account has this address. Sign up and open the confirmation mail first.';
  end if;
end $$;
revoke execute on function public.make_first_super_admin(text) from public, anon, authenticated;
