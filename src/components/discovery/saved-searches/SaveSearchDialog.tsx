import { useQueryClient } from '@tanstack/react-query'
import { BellIcon, BellOffIcon } from 'lucide-react'
import { type FormEvent, useState } from 'react'
import { Button } from '@/components/ui/button'
import { Chip } from '@/components/ui/chip'
import { DialogBody, DialogClose, DialogContent, DialogFooter } from '@/components/ui/dialog'
import { Field } from '@/components/ui/field'
import { FormFields } from '@/components/ui/form-fields'
import { Input } from '@/components/ui/input'
import { useSignInGate } from '@/lib/accounts/auth/use-sign-in-gate'
import { useSaveRow } from '@/lib/backend/use-save-row'
import { toast } from '@/lib/base/toast'
import type { SavedSearchFilters } from '@/lib/discovery/saved-searches/saved-search-filters'
import {
  type NewSavedSearch,
  type SavedSearchType,
  saveSearch,
} from '@/lib/discovery/saved-searches/saved-search-queries'

type SaveSearchDialogProps = {
  type: SavedSearchType
  filters: SavedSearchFilters
  defaultName?: string
  onClose: () => void
}

const NAME_LENGTH = 80

export function SaveSearchDialog({ type, filters, defaultName, onClose }: SaveSearchDialogProps) {
  const passGate = useSignInGate()
  const queryClient = useQueryClient()
  const [name, setName] = useState('')
  const [notify, setNotify] = useState(true)

  const save = useSaveRow({
    mutationFn: (search: NewSavedSearch, row) => saveSearch(row, search),
    success: (_result, { notify }) => (notify ? "Saved — we'll alert you on matches" : 'Search saved'),
    // The form stays busy until both queries are refetched. Otherwise, the page would offer to save the same
    // search again, and the user would get each alert twice.
    onSuccess: () =>
      Promise.all(
        ['saved-searches', 'saved-search-exists'].map((name) =>
          queryClient.invalidateQueries({ queryKey: [name] }),
        ),
      ),
  })

  function submit(event: FormEvent) {
    event.preventDefault()
    const userId = passGate()
    if (!userId) return
    const chosen = (name || defaultName || 'Saved search').trim()
    if (!chosen) return toast.error('Add a name')
    const search = { user_id: userId, name: chosen.slice(0, NAME_LENGTH), type, filters, notify }
    save.mutate(search, { onSuccess: onClose })
  }

  return (
    <DialogContent title="Save search & get alerts">
      <form className="contents" onSubmit={submit}>
        <DialogBody>
          <FormFields isSending={save.isPending}>
            <Field label="Name">
              <Input
                value={name}
                onChange={(event) => setName(event.target.value)}
                placeholder={defaultName || 'e.g. Charizard PSA 10'}
                maxLength={NAME_LENGTH}
                autoComplete="off"
              />
            </Field>
            <ul className="wrap-anywhere rounded-md bg-surface px-3.5 py-3 text-ink-soft text-sm">
              {Object.entries(filters).map(([filter, value]) => (
                <li key={filter}>
                  {filter}: <span className="text-ink">{String(value)}</span>
                </li>
              ))}
            </ul>
            <Chip
              selected={notify}
              onClick={() => setNotify(!notify)}
              className="h-12 w-full justify-center rounded-md"
            >
              {notify ? <BellIcon aria-hidden /> : <BellOffIcon aria-hidden />}
              {notify ? 'Notify me on new matches' : 'Notifications off'}
            </Chip>
          </FormFields>
        </DialogBody>
        <DialogFooter>
          <DialogClose asChild>
            <Button>Cancel</Button>
          </DialogClose>
          <Button type="submit" variant="main" busy={save.isPending} busyLabel="Saving…">
            Save search
          </Button>
        </DialogFooter>
      </form>
    </DialogContent>
  )
}
