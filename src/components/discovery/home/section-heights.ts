/** The usual height of each section below its title, for the placeholder before and while it loads. */
export const SECTION_HEIGHTS = {
  insights: 'h-96.5 sm:h-88 md:h-84',
  highlights: 'h-85 md:h-32',
  activity: 'h-81',
  trending: 'h-416 sm:h-458',
  pulse: 'h-120 sm:h-98',
  hotLf: 'h-86',
  sales: 'h-84',
  lfStrip: 'h-30',
  events: 'h-136 sm:h-90',
}
