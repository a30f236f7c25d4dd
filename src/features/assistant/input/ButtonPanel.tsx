import { Popover } from '@base-ui/react/popover';
import { type ReactElement, type ReactNode, useState } from 'react';
import { useOverlayBackHandler } from '@/ui-kit/overlays/useOverlayBackHandler';

interface ButtonPanelProps {
  /**
   * Button that opens the panel. It has the attribute `data-popup-open` while the panel is open.
   */
  trigger: ReactElement;
  label: string;
  align: 'start' | 'end';
  /** Called instead of opening the panel, for example to let the user sign in first. */
  openInstead?: (() => void) | undefined;
  children: (close: () => void) => ReactNode;
}

/** Panel above a button at the bottom of the screen. The page behind it is dimmed. */
export function ButtonPanel({ trigger, label, align, openInstead, children }: ButtonPanelProps) {
  const [isOpen, setOpen] = useState(false);
  const close = () => setOpen(false);
  useOverlayBackHandler(isOpen, close);
  const change = (open: boolean) => (open && openInstead ? openInstead() : setOpen(open));
  return (
    <Popover.Root open={isOpen} onOpenChange={change} modal>
      <Popover.Trigger render={trigger} />
      <Popover.Portal>
        <Popover.Backdrop className="overlay-backdrop" />
        <Popover.Positioner
          side="top"
          align={align}
          sideOffset={6}
          collisionPadding={12}
          className="popup-place"
        >
          <Popover.Popup initialFocus={false} aria-label={label} className="menu p-0">
            {children(close)}
          </Popover.Popup>
        </Popover.Positioner>
      </Popover.Portal>
    </Popover.Root>
  );
}
