export const donTokenClass =
  'grid h-9 w-7 pointer-fine:h-7 pointer-fine:w-5.5 select-none place-items-center rounded-[5px] bg-gold-sheen font-bold text-on-gold text-xs'

export const emptySlotClass =
  'grid shrink-0 place-items-center rounded-[6px] border border-line border-dashed text-2xs text-ink-faint'

export const cardButtonClass =
  'block shrink-0 touch-manipulation rounded-[6px] transition-[scale] duration-100 active:scale-96'
