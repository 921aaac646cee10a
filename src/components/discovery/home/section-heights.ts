/** The usual height of each section below its title. Its placeholder keeps it, before and while it loads. */
export const SECTION_HEIGHTS = {
  highlights: 'h-85 md:h-32',
  activity: 'h-81',
  trending: 'h-400',
  pulse: 'h-114 sm:h-92',
  hotLf: 'h-80',
  sales: 'h-84',
  lfStrip: 'h-30',
  events: 'h-132 sm:h-84',
}
