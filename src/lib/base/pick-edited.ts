/**
 * Returns only the values whose fields were edited. Saving the others, too, would undo what was saved on
 * another device since the form was opened.
 */
export function pickEdited<Values extends object>(values: Values, edited: object): Partial<Values> {
  return Object.fromEntries(Object.entries(values).filter(([name]) => name in edited)) as Partial<Values>
}
