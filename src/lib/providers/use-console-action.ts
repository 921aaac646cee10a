import { type QueryKey, useMutation, useQueryClient } from '@tanstack/react-query'
import { failureMessage } from '@/lib/base/message-of'
import { toast } from '@/lib/base/toast'

export type Notice = [kind: keyof typeof toast, text: string]

/** Only a run without a failure is a success. */
export function kindOfOutcome(tried: number, failed: number): Notice[0] {
  if (failed === 0) return 'success'
  return failed < tried ? 'warning' : 'error'
}

/** One button's work on a provider's console. */
export type ConsoleAction<Input, Answer> = {
  run: (input: Input) => Promise<Answer>
  report: (answer: Answer) => Notice[]
  /** Read again after an answer, never after a failure. Name no more than needed: some reads cost credits. */
  refreshes?: QueryKey[]
  /** What a failure without a message is called, or the whole text for any failure. */
  failure: string | ((error: Error) => string)
}

/** Lets TypeScript find the types of an action from its `run`. */
export const consoleAction = <Answer, Input = void>(action: ConsoleAction<Input, Answer>) => action

export function useConsoleAction<Input, Answer>(
  { run, report, refreshes = [], failure }: ConsoleAction<Input, Answer>,
  { onStart, onAnswer }: { onStart?: () => void; onAnswer?: (answer: Answer, input: Input) => void } = {},
) {
  const queryClient = useQueryClient()
  return useMutation({
    mutationFn: (input: Input) => run(input),
    onMutate: () => onStart?.(),
    async onSuccess(answer, input) {
      onAnswer?.(answer, input)
      for (const [kind, text] of report(answer)) toast[kind](text)
      // Busy until then: the next edit of a row starts from what the list shows.
      await Promise.all(refreshes.map((queryKey) => queryClient.invalidateQueries({ queryKey })))
    },
    onError: (error) =>
      toast.error(typeof failure === 'string' ? failureMessage(error, failure) : failure(error)),
  })
}
