import { useMutation, useQueryClient } from '@tanstack/react-query'
import { useState } from 'react'
import { Button } from '@/components/ui/button'
import { ChipRow } from '@/components/ui/chip-row'
import { toast } from '@/lib/base/toast'
import { actionsFor, type DealAction, PROMPTS } from '@/lib/deals/lifecycle/deal-actions'
import { actOnDeal, DEAL_KEY } from '@/lib/deals/lifecycle/deal-queries'
import type { Deal } from '@/lib/deals/lifecycle/deal-states'
import { DealPromptDialog } from './DealPromptDialog'

/** Buttons for the steps of the deal that the user can take now. */
export function DealActions({ deal, userId }: { deal: Deal; userId: string }) {
  const queryClient = useQueryClient()
  const [asked, setAsked] = useState<DealAction | null>(null)
  const [entries, setEntries] = useState<Record<string, string>>({})
  const act = useMutation({
    mutationFn: ({ action, prompt }: DealAction) => {
      const fields = prompt ? PROMPTS[prompt].fields : []
      return actOnDeal(
        deal.id,
        action,
        Object.fromEntries(fields.map(({ key }) => [key, entries[key] ?? ''])),
      )
    },
    onSuccess: () => {
      toast.success('Updated')
      setAsked(null)
      setEntries({})
    },
    onError: (error) => toast.error(error.message || 'Failed'),
    // Refetches after errors, too: the other party has probably taken a step.
    onSettled: () => queryClient.invalidateQueries({ queryKey: DEAL_KEY }),
  })

  const actions = actionsFor(deal, userId)
  if (actions.length === 0) return null
  // The other party may have acted since the dialog opened, or an earlier request may have succeeded although
  // its response was lost.
  const isStillPossible = actions.some(({ action }) => action === asked?.action)
  return (
    <>
      <ChipRow aria-label="Deal actions" className="mx-0 pt-2 pb-1">
        {actions.map((action) => (
          <Button
            key={action.action}
            size="sm"
            variant={action.style === 'filled' ? 'main' : 'ghost'}
            disabled={act.isPending}
            onClick={() => (action.prompt ? setAsked(action) : act.mutate(action))}
          >
            {action.label}
          </Button>
        ))}
      </ChipRow>
      {asked?.prompt && isStillPossible && (
        <DealPromptDialog
          {...PROMPTS[asked.prompt]}
          entries={entries}
          onEntriesChange={setEntries}
          isBusy={act.isPending}
          onConfirm={() => act.mutate(asked)}
          onClose={() => setAsked(null)}
        />
      )}
    </>
  )
}
