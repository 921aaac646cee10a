import { MenuIcon } from 'lucide-react'
import { IconButton } from '@/components/ui/icon-button'
import { Menu, MenuContent, MenuItem, MenuTrigger } from '@/components/ui/menu'
import { useDispatch } from '../playtest-context'

/** The match screen's menu. That screen hides the toolbar and the app's bars, so it needs its own way out. */
export function MatchMenu() {
  const dispatch = useDispatch()
  return (
    <Menu modal={false}>
      <MenuTrigger asChild>
        <IconButton label="Match menu" className="touch-target size-9">
          <MenuIcon />
        </IconButton>
      </MenuTrigger>
      <MenuContent side="top" align="start">
        <MenuItem onSelect={() => dispatch({ type: 'openHub' })}>Playtest Hub</MenuItem>
        <MenuItem onSelect={() => dispatch({ type: 'setView', settingsOpen: true })}>Settings</MenuItem>
        <MenuItem danger onSelect={() => dispatch({ type: 'concede' })}>
          Concede
        </MenuItem>
      </MenuContent>
    </Menu>
  )
}
