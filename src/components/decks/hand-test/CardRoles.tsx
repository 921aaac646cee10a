/*
 * Shows the role tags of a card in two forms: a read-only list with explanations, and an editor
 * made of clickable chips. Neither holds the tags as state. The editor reports a clicked tag
 * through onToggle and redraws when the caller passes new tags.
 */
import type { ReactNode } from 'react'
import { Chip } from '@/components/ui/chip'
import { ChipRow } from '@/components/ui/chip-row'
import { Panel } from '@/components/ui/panel'
import { ownValue } from '@/lib/base/own-keys'
import { ALL_TAGS, CARD_ROLE_EXPLANATIONS } from '@/lib/decks/hand-test/card-tags'
import { suggestTags } from '@/lib/decks/hand-test/suggest-tags'
import { Caption } from '../Caption'

/**
 * The tags are used as React keys, so a tag should appear once in the array.
 */
export function RoleList({ tags }: { tags: string[] }) {
  return (
    <div className="flex flex-col gap-2">
      <Caption>Official Holvane Roles</Caption>
      {tags.length === 0 && <p className="text-ink-soft text-md">No roles assigned yet for this card.</p>}
      {tags.map((tag) => {
        // A tag may have no explanation. The panel then shows the raw tag as its title and leaves
        // out the description, so an unfamiliar tag is still visible.
        const role = ownValue(CARD_ROLE_EXPLANATIONS, tag)
        return (
          <Panel key={tag} className="py-2.5">
            <p className="font-semibold text-md">{role?.label ?? tag}</p>
            {role && <p className="text-ink-soft text-sm">{role.description}</p>}
          </Panel>
        )
      })}
      <p className="text-ink-faint text-xs">
        Roles are curated by Holvane and used by Hand Tester analytics.
      </p>
    </div>
  )
}

/**
 * One callback serves adding and removing alike. It gets just the tag, so the caller has to decide
 * which is meant by looking at the current tags.
 */
type TagEditorProps = { name: string; tcg: string; tags: string[]; onToggle: (tag: string) => void }

export function TagEditor({ name, tcg, tags, onToggle }: TagEditorProps) {
  // Tags already applied are left out: suggestions A and B with B applied leave only A. Removing B
  // brings its suggestion back on the next render. The full list further down keeps applied tags
  // and marks them as selected.
  const suggested = suggestTags(name, tcg).filter((tag) => !tags.includes(tag))
  return (
    <>
      <TagGroup title="Applied (admin)">
        {tags.map((tag) => (
          <Chip key={tag} selected title="Click to remove" onClick={() => onToggle(tag)}>
            {tag} ✓
          </Chip>
        ))}
      </TagGroup>
      <TagGroup title="Suggested">
        {suggested.map((tag) => (
          <Chip key={tag} onClick={() => onToggle(tag)}>
            + {tag}
          </Chip>
        ))}
      </TagGroup>
      <TagGroup title="All Tags">
        {ALL_TAGS.map((tag) => (
          <Chip key={tag} selected={tags.includes(tag)} onClick={() => onToggle(tag)}>
            {tag}
          </Chip>
        ))}
      </TagGroup>
      <p className="text-ink-faint text-xs">Admin-only: tags refine hand evaluation for all users.</p>
    </>
  )
}

/**
 * Children must be an array, which the mapped chips provide as the sole child of each group. Its
 * length is then the number of chips.
 */
function TagGroup({ title, children }: { title: string; children: ReactNode[] }) {
  // Hides the title along with the empty row, for example when no tag is applied yet.
  if (children.length === 0) return null
  return (
    <div>
      <Caption className="mb-2">{title}</Caption>
      <ChipRow wrap aria-label={title}>
        {children}
      </ChipRow>
    </div>
  )
}
