-- What the download page links. It has no policy: only the operator, with the service role, puts a file here.
insert into storage.buckets (id, name, public) values ('apk', 'apk', true);
