import { CopyIcon } from 'lucide-react'
import { Badge } from '@/components/ui/badge'
import { Button } from '@/components/ui/button'
import { IconButton } from '@/components/ui/icon-button'
import { Input } from '@/components/ui/input'
import { selectOnFocus } from '@/components/ui/select-on-focus'
import { shareLink } from '@/lib/collector/portfolio/share/share-queries'
import type { ShareRecord } from '@/lib/collector/portfolio/share/share-record'
import type { ShareActions } from '@/lib/collector/portfolio/share/use-share-actions'
import { ShareSection } from './ShareSection'

type LinkSectionProps = { share: ShareRecord; actions: ShareActions; mayHaveChanged: boolean }

export function LinkSection({ share, actions, mayHaveChanged }: LinkSectionProps) {
  const { shareToken, isActive } = share
  const link = shareLink(shareToken)
  const copyButton = (
    <IconButton
      label="Copy link"
      disabled={actions.isBusy || mayHaveChanged}
      onClick={() => actions.copy(shareToken)}
    >
      <CopyIcon />
    </IconButton>
  )
  return (
    <ShareSection title="Share link">
      <Input readOnly aria-label="Share link" value={link} onFocus={selectOnFocus} trailing={copyButton} />
      <div className="flex flex-wrap items-center gap-2">
        <Button size="sm" asChild>
          <a href={link} target="_blank" rel="noopener noreferrer">
            Preview
          </a>
        </Button>
        <Button size="sm" disabled={actions.isBusy} onClick={actions.regenerate}>
          Regenerate
        </Button>
        <Button
          size="sm"
          variant={isActive ? 'danger' : 'plain'}
          disabled={actions.isBusy}
          onClick={() => actions.setActive(!isActive)}
        >
          {isActive ? 'Disable' : 'Enable'}
        </Button>
        <Badge tone={isActive ? 'good' : 'neutral'}>{isActive ? 'Active' : 'Disabled'}</Badge>
      </div>
    </ShareSection>
  )
}
