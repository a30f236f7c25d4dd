import { Menu } from '@base-ui/react/menu';
import type { LucideIcon } from 'lucide-react';
import { type ReactElement, type ReactNode, useRef, useState } from 'react';
import { Icon } from '../Icon';
import { DOUBLE_TAP_MS } from '../overlays/blockDoubleTap';
import { useOverlayContainer } from '../overlays/OverlayContainerContext';
import { useOverlayBackHandler } from '../overlays/useOverlayBackHandler';

interface MenuEntry {
  label: string;
  onSelect: () => void;
  icon?: LucideIcon;
  /** Shown before the label if there is no icon, such as a coin. */
  leading?: ReactNode;
  /** Whether this is the current option. Omit it for actions. */
  selected?: boolean;
  /** Whether the action can't be undone. */
  danger?: boolean;
  disabled?: boolean;
}

interface PopupMenuProps {
  trigger: ReactElement;
  entries: readonly MenuEntry[];
  align?: 'start' | 'center' | 'end';
  /** Whether the menu is as wide as its button, for options that the button displays. */
  fitTrigger?: boolean;
}

/** Menu with a few actions or options, beside the button that opens it. */
export function PopupMenu({ trigger, entries, align = 'end', fitTrigger = false }: PopupMenuProps) {
  const container = useOverlayContainer();
  const [open, setOpen] = useState(false);
  const openedAt = useRef(0);
  useOverlayBackHandler(open, () => setOpen(false));
  const change = (next: boolean, { reason }: { readonly reason: string }) => {
    // The second half of a double tap doesn't close the menu that the first has opened.
    const isSecondTap = reason === 'trigger-press' && Date.now() - openedAt.current < DOUBLE_TAP_MS;
    if (next) openedAt.current = Date.now();
    else if (isSecondTap) return;
    setOpen(next);
  };
  return (
    <Menu.Root open={open} onOpenChange={change}>
      <Menu.Trigger render={trigger} />
      <Menu.Portal container={container}>
        <Menu.Positioner align={align} sideOffset={4} collisionPadding={8} className="popup-place">
          <Menu.Popup className={`menu ${fitTrigger ? 'w-(--anchor-width)' : 'min-w-30'}`}>
            {entries.map(({ label, onSelect, icon, leading, selected, danger, disabled }) => (
              <Menu.Item
                key={label}
                onClick={onSelect}
                disabled={disabled}
                aria-current={selected}
                className={`menu-entry ${selected === undefined ? '' : 'choice'} ${danger ? 'text-danger' : ''}`}
              >
                {icon ? <Icon icon={icon} size={18} /> : leading}
                <span className="min-w-0 flex-1 truncate">{label}</span>
              </Menu.Item>
            ))}
          </Menu.Popup>
        </Menu.Positioner>
      </Menu.Portal>
    </Menu.Root>
  );
}
