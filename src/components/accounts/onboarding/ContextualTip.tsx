import { LightbulbIcon, XIcon } from 'lucide-react'
import type { ReactNode } from 'react'
import { IconButton } from '@/components/ui/icon-button'
import { trackOnboarding } from '@/lib/accounts/onboarding/onboarding'
import { useOnboarding } from '@/lib/accounts/onboarding/use-onboarding'

/** A short hint for newcomers. `storageKey` identifies it, such as "tip.sell". */
export function ContextualTip({ storageKey, children }: { storageKey: string; children: ReactNode }) {
  const [isShown, close] = useOnboarding(storageKey)
  if (!isShown) return null
  return (
    <aside
      aria-label="Tip"
      className="flex items-start gap-2.5 rounded-md bg-gold/8 pl-3.5 text-ink-soft text-sm inset-ring inset-ring-gold/25"
    >
      <LightbulbIcon aria-hidden className="mt-3 size-5 shrink-0 text-gold" />
      {/* Small text: the tip appears late, and would delay the LCP as the largest text on the screen. */}
      <p className="min-w-0 flex-1 text-balance py-3">{children}</p>
      <IconButton
        label="Dismiss tip"
        onClick={() => {
          close()
          trackOnboarding('onboarding_tip_dismissed', { surface: storageKey })
        }}
      >
        <XIcon />
      </IconButton>
    </aside>
  )
}
