/**
 * Maximum size of the cache, enough for all card texts of one game. A full cache is cleared, so that a server
 * that receives ever new texts doesn't run out of memory.
 */
const MAX_TEXTS = 5000

/** Memoizes a pure function of a text. All callers share the result, so none may change it. */
export function memoizeByText<Answer extends object>(
  read: (text: string) => Answer,
): (text: string) => Answer {
  const answers = new Map<string, Answer>()
  return (text) => {
    const known = answers.get(text)
    if (known) return known
    if (answers.size >= MAX_TEXTS) answers.clear()
    const answer = read(text)
    answers.set(text, answer)
    return answer
  }
}
