/*
 * Lists the snapshot's insights as card lines, or renders nothing at all without any, so no
 * heading stands over an empty section. Labels serve as React keys, so they must differ, and each
 * card links as One Piece.
 */
import { ActivityIcon } from 'lucide-react'
import type { EcoMetaSnapshot } from '@/lib/catalogue/ecosystem/meta-snapshot'
import { CardLine, CardLines } from '../CardLine'
import { EcoSection } from '../EcoSection'

export function MetaInsights({ insights }: Pick<EcoMetaSnapshot, 'insights'>) {
  if (insights.length === 0) return null
  return (
    <EcoSection icon={ActivityIcon} title="Meta Insights" subtitle="Top picks across public Holvane decks">
      <CardLines>
        {insights.map(({ label, value, code, image_url, meta }) => (
          <CardLine key={label} game="one-piece" code={code} name={value} imageUrl={image_url} label={label}>
            <span className="text-gold-light">{meta}</span>
          </CardLine>
        ))}
      </CardLines>
    </EcoSection>
  )
}
