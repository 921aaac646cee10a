/*
 * Lets staff switch between two panels passed in as elements. Only the chosen one is rendered, so
 * the other does not mount or load.
 */
import { type ReactNode, Suspense, useState } from 'react'
import { Field } from '@/components/ui/field'
import { Select } from '@/components/ui/select'
import { Skeleton } from '@/components/ui/skeleton'

/** A tab that has one panel for each of our own catalogues. */
export function GameScopedPanel({ onePiece, pokemon }: { onePiece: ReactNode; pokemon: ReactNode }) {
  const [game, setGame] = useState('dozad')
  // The `key` gives each game its own Suspense boundary, so a switch shows the skeleton while the
  // new panel's code loads.
  return (
    <div className="grid grid-cols-1 gap-4">
      <Field label="Game" className="flex-row items-center gap-3">
        <Select className="w-50" value={game} onChange={(event) => setGame(event.target.value)}>
          <option value="dozad">One Piece TCG</option>
          <option value="pokemon">Pokémon TCG</option>
        </Select>
      </Field>
      <Suspense key={game} fallback={<Skeleton className="h-40" />}>
        {game === 'dozad' ? onePiece : pokemon}
      </Suspense>
    </div>
  )
}
