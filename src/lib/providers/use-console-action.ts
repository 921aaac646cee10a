import { type QueryKey, useMutation, useQueryClient } from '@tanstack/react-query'
import { failureMessage } from '@/lib/base/message-of'
import { toast } from '@/lib/base/toast'

export type Notice = [kind: keyof typeof toast, text: string]

/** Returns "success" only if nothing failed, and "error" only if everything did. */
export function kindOfOutcome(tried: number, failed: number): Notice[0] {
  if (failed === 0) return 'success'
  return failed < tried ? 'warning' : 'error'
}

/** An action that a button on a provider's console runs. */
export type ConsoleAction<Input, Answer> = {
  run: (input: Input) => Promise<Answer>
  report: (answer: Answer) => Notice[]
  /** The queries to refetch after a success. List no more than needed, since some cost credits. */
  refreshes?: QueryKey[]
  /** The toast's text for errors without a message, or a function that returns the text for every error. */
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
      const refetch = (asksProvider: boolean) =>
        Promise.all(
          refreshes.map((queryKey) =>
            queryClient.invalidateQueries({
              queryKey,
              predicate: ({ meta }) => Boolean(meta?.costsCredits) === asksProvider,
            }),
          ),
        )
      void refetch(true)
      // The action stays pending until the lists are refetched, since the next edit of a row starts from
      // their data. It doesn't wait for providers, which may take a minute.
      await refetch(false)
    },
    onError: (error) =>
      toast.error(typeof failure === 'string' ? failureMessage(error, failure) : failure(error)),
  })
}
