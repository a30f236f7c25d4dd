import { use, useEffect, useLayoutEffect, useRef, useState } from 'react';
import { appBackLayer, BackLayerContext } from './BackLayer';
import { coverLastTap, DOUBLE_TAP_MS, isCovered } from './coverLastTap';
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
  const layer = use(BackLayerContext);
  // What is open from the start would be there at once: only what opens comes in as it leaves.
  const [isThere, setThere] = useState(false);
  useLayoutEffect(() => setThere(true), []);
  useOverlay(open, () => closesOnBack && onClose());
  const openedAt = useRef(0);
  useEffect(() => {
    if (!open) return;
    openedAt.current = Date.now();
    coverLastTap();
    return coverLastTap;
  }, [open]);

  /** Escape, and Android's back gesture: any open dialog may hear them, but they are for the topmost. */
  const goBack = (event: Event) => {
    if (event.defaultPrevented) return;
    event.preventDefault();
    if (!appBackLayer.press()) layer.press();
  };

  return {
    open: open && isThere,
    disablePointerDismissal: !closesOnTapOutside,
    onOpenChange(_: boolean, details: ChangeDetails) {
      const { reason, event } = details;
      const isBack = reason === 'escape-key' || reason === 'close-watcher';
      const isTapOutside = reason === 'outside-press';
      if (isBack) goBack(event);
      // The second tap of a double one was meant for what the first has opened.
      else if (
        isTapOutside
          ? Date.now() - openedAt.current > DOUBLE_TAP_MS && !isCovered(event)
          : closesOnBack
      ) {
        return onClose();
      }
      details.cancel();
    },
    onOpenChangeComplete(isOpen: boolean) {
      if (!isOpen) onClosed?.();
    },
  };
}
