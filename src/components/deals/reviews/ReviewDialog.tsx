import { Dialog, DialogBody, DialogContent } from '@/components/ui/dialog'
import type { ReviewSubject } from '@/lib/deals/reviews/review-queries'
import { REVIEW_DIALOG } from '@/lib/deals/reviews/review-rules'
import { sideOf } from '@/lib/deals/sales/sale-facts'
import { ReviewForm } from './ReviewForm'

export function ReviewDialog({ subject, onClose }: { subject: ReviewSubject; onClose: () => void }) {
  const { other } = sideOf(subject.sale, subject.userId)
  return (
    <Dialog open onOpenChange={onClose}>
      <DialogContent
        title={`Review ${other?.display_name ?? 'User'}`}
        description={
          subject.existing
            ? 'Editable for 24 hours after posting.'
            : 'Reviews are tied to verified transactions.'
        }
      >
        <DialogBody>
          <ReviewForm subject={subject} wording={REVIEW_DIALOG} onSaved={onClose} />
        </DialogBody>
      </DialogContent>
    </Dialog>
  )
}
