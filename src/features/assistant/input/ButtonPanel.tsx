import { Popover } from '@base-ui/react/popover';
import { type ReactElement, type ReactNode, useState } from 'react';
import { useOverlay } from '@/ui-kit/overlays/useOverlay';

interface ButtonPanelProps {
  /** The button that opens it; while it is open it has `data-popup-open`. */
  trigger: ReactElement;
  label: string;
  align: 'start' | 'end';
  /** What opens it instead for some users. */
  onOpen?: (() => void) | undefined;
  children: (close: () => void) => ReactNode;
}

/** Grows out of a button at the lower edge, over a page that darkens. */
export function ButtonPanel({ trigger, label, align, onOpen, children }: ButtonPanelProps) {
  const [isOpen, setOpen] = useState(false);
  const close = () => setOpen(false);
  useOverlay(isOpen, close);
  const change = (open: boolean) => (open && onOpen ? onOpen() : setOpen(open));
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
