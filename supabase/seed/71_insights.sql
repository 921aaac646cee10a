-- No demo set is from this year. The snapshots are generated once the cards have their pictures.
update public.insight_grading_upside_settings set visibility = 'public', scope = 'all_time' where id;
