/** More texts than one game prints; a server that is fed new ones starts over rather than grow. */
const MAX_TEXTS = 5000

/** Makes a pure reader of texts read each text once. All callers share the answer, so none may change it. */
export function rememberByText<Answer extends object>(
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
