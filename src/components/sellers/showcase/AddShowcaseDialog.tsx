/*
 * Offers two ways to add a showcase card, uploading a photo or picking a listing, in one dialog
 * whose open state belongs to the parent.
 */
import { useState } from 'react'
import { Dialog, DialogBody, DialogContent } from '@/components/ui/dialog'
import { Tab, TabList, TabPanel, Tabs } from '@/components/ui/tabs'
import { useShowcaseDraft } from '@/lib/sellers/showcase/use-showcase-draft'
import { ShowcaseListingPicker } from './ShowcaseListingPicker'
import { ShowcaseUploadForm } from './ShowcaseUploadForm'

type AddShowcaseDialogProps = { userId: string; open: boolean; onOpenChange: (open: boolean) => void }

export function AddShowcaseDialog({ userId, open, onOpenChange }: AddShowcaseDialogProps) {
  // Held outside the dialog's content, so the chosen tab is remembered on reopening while this
  // component stays mounted.
  const [tab, setTab] = useState('upload')
  const close = () => onOpenChange(false)
  // The draft lives above the tabs, so looking at the listings and returning doesn't discard it.
  // Both ways receive `close`, which only asks the parent to close the dialog.
  const draft = useShowcaseDraft(userId, close)
  return (
    <Dialog open={open} onOpenChange={onOpenChange}>
      <DialogContent title="Add to Showcase">
        <DialogBody>
          <Tabs value={tab} onValueChange={setTab}>
            <TabList aria-label="Card source">
              <Tab value="upload">Upload photo</Tab>
              <Tab value="listings">From listings</Tab>
            </TabList>
            <TabPanel value="upload">
              <ShowcaseUploadForm draft={draft} />
            </TabPanel>
            <TabPanel value="listings">
              <ShowcaseListingPicker userId={userId} onAdded={close} />
            </TabPanel>
          </Tabs>
        </DialogBody>
      </DialogContent>
    </Dialog>
  )
}
