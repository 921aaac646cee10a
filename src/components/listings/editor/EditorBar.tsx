import { Link } from '@tanstack/react-router'
import { BottomBar } from '@/components/ui/bottom-bar'
import { Button } from '@/components/ui/button'

type EditorBarProps = { isSaving: boolean; needsReview: boolean; canSave: boolean }

export function EditorBar({ isSaving, needsReview, canSave }: EditorBarProps) {
  return (
    <BottomBar>
      {isSaving ? (
        <Button variant="ghost" disabled>
          Cancel
        </Button>
      ) : (
        <Button variant="ghost" asChild>
          <Link to="/profile">Cancel</Link>
        </Button>
      )}
      <Button type="submit" variant="main" busy={isSaving} busyLabel="Saving…" disabled={!canSave}>
        {needsReview ? 'Save & Submit for Review' : 'Save changes'}
      </Button>
    </BottomBar>
  )
}
