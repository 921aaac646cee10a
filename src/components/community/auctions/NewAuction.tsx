import { useQueryClient } from '@tanstack/react-query'
import { useNavigate } from '@tanstack/react-router'
import { GavelIcon } from 'lucide-react'
import type { FormEvent } from 'react'
import { PageHeading } from '@/components/community/PageHeading'
import { Button } from '@/components/ui/button'
import { FormFields } from '@/components/ui/form-fields'
import { useAuth } from '@/lib/accounts/auth/auth-context'
import { useSignInGate } from '@/lib/accounts/auth/use-sign-in-gate'
import { usePageSignal } from '@/lib/app/router/use-page-signal'
import { useSaveRow } from '@/lib/backend/use-save-row'
import { toast } from '@/lib/base/toast'
import { EMPTY_AUCTION_FORM } from '@/lib/community/auctions/auction-form'
import { refreshAuctions } from '@/lib/community/auctions/auction-queries'
import { type AuctionStart, startAuction } from '@/lib/community/auctions/start-auction'
import { useFormValues } from '@/lib/community/use-form-values'
import { AuctionItemFields, AuctionPhotoFields, AuctionPriceFields } from './AuctionFields'
import { VerificationNotice } from './VerificationNotice'

const UNVERIFIED = 'Verification required to start an auction.'

export function NewAuction() {
  // `false` until the profile has loaded. The database also rejects auctions by unverified members.
  const isUnverified = useAuth().profile?.verified === false
  const passGate = useSignInGate('/auctions/new')
  const queryClient = useQueryClient()
  const navigate = useNavigate()
  const pageSignal = usePageSignal()
  const form = useFormValues(EMPTY_AUCTION_FORM)
  const start = useSaveRow({
    mutationFn: async (auction: AuctionStart, row) => {
      await startAuction(row, auction)
      return row.id
    },
    success: 'Auction started',
    isFinal: true,
    onSuccess: async (id, { signal }) => {
      void refreshAuctions(queryClient)
      if (!signal.aborted) await navigate({ to: '/auctions/$id', params: { id }, replace: true })
    },
  })

  function submit(event: FormEvent) {
    event.preventDefault()
    const sellerId = passGate()
    if (!sellerId) return
    if (isUnverified) toast.error(UNVERIFIED)
    else start.mutate({ sellerId, form: form.values, signal: pageSignal() })
  }

  return (
    <form
      noValidate
      onSubmit={submit}
      // Enter in a field would start the auction, which can't be cancelled.
      onKeyDown={(event) => {
        const isField = event.target instanceof HTMLInputElement && event.target.type !== 'file'
        if (event.key === 'Enter' && isField) event.preventDefault()
      }}
      className="grid grid-cols-1 gap-4"
    >
      <PageHeading title="Start an Auction" mark={<GavelIcon />}>
        For grails, slabs, sealed chase items, and rare collectibles.
      </PageHeading>
      {isUnverified && (
        <VerificationNotice title={UNVERIFIED}>
          Holvane auctions are limited to verified users to reduce scams, fake accounts, and non-paying
          winners.
        </VerificationNotice>
      )}
      <FormFields isSending={start.isPending} className="grid min-w-0 grid-cols-1 gap-4">
        <AuctionPhotoFields form={form} />
        <AuctionItemFields form={form} />
        <AuctionPriceFields form={form} />
      </FormFields>
      <Button type="submit" variant="main" busy={start.isPending} busyLabel="Starting…">
        Start Auction
      </Button>
    </form>
  )
}
