import { type QueryKey, useMutation, useQueryClient } from '@tanstack/react-query'
import { failureMessage } from '@/lib/base/message-of'
import { toast } from '@/lib/base/toast'

export type Notice = [kind: keyof typeof toast, text: string]

/** Only a run without a failure is a success. */
export function kindOfOutcome(tried: number, failed: number): Notice[0] {
  if (failed === 0) return 'success'
  return failed < tried ? 'warning' : 'error'
}

/** What a button on a provider's console does. */
export type ConsoleAction<Input, Answer> = {
  run: (input: Input) => Promise<Answer>
  report: (answer: Answer) => Notice[]
  /** Queries to refetch, but only after a success. Name no more than needed: some cost credits. */
  refreshes?: QueryKey[]
  /** The toast's text for an error without a message, or a function that words every error. */
  failure: string | ((error: Error) => string)
}

/** Lets TypeScript infer an action's types from its `run`. */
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
      // The action is pending until then, since the next edit of a row starts from what the list shows.
      await Promise.all(refreshes.map((queryKey) => queryClient.invalidateQueries({ queryKey })))
    },
    onError: (error) =>
      toast.error(typeof failure === 'string' ? failureMessage(error, failure) : failure(error)),
  })
}
