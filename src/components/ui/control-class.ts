/** Styles of the box that all text-like controls share. */
export const controlClass =
  'w-full min-w-0 rounded-md border border-line bg-surface text-ink outline-offset-1 aria-invalid:border-bad has-aria-invalid:border-bad disabled:opacity-50 has-[input:disabled]:opacity-50'
