-- The bucket of the Android app, to which the download page links. It has no policy: only the operator, with the
-- service role, uploads files.
insert into storage.buckets (id, name, public) values ('apk', 'apk', true);
