import { useOverlay } from './useOverlay';

export interface Dismissal {
  /** False: a tap beside it does nothing, so that a filled form isn't lost by one. */
  closesOnTapOutside?: boolean | undefined;
  /** False: neither the back gesture nor Escape nor a drag closes it, only its own buttons do. */
  closesOnBack?: boolean | undefined;
}

export interface ModalProps extends Dismissal {
  open: boolean;
  /** The user turns it away. */
  onClose: () => void;
  /** It has left the screen. */
  onClosed?: (() => void) | undefined;
}

interface ChangeDetails {
  readonly reason: string;
  readonly event: Event;
  cancel(): void;
}

/** What sheets and dialogs have in common, as props for the root of the library's component. */
export function useModal({
  open,
  onClose,
  onClosed,
  closesOnTapOutside = true,
  closesOnBack = true,
}: ModalProps) {
  const isTopmost = useOverlay(open, () => closesOnBack && onClose());

  /** Escape reaches every open dialog, but only the topmost one takes it. */
  const isForAnother = ({ reason, event }: ChangeDetails) =>
    reason === 'escape-key' && (event.defaultPrevented || !isTopmost());

  return {
    open,
    disablePointerDismissal: !closesOnTapOutside,
    onOpenChange(_: boolean, details: ChangeDetails) {
      const isWanted = closesOnBack || details.reason === 'outside-press';
      if (isWanted && !isForAnother(details)) onClose();
      else details.cancel();
    },
    onOpenChangeComplete(isOpen: boolean) {
      if (!isOpen) onClosed?.();
    },
  };
}
