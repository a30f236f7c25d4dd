import { use, useEffect, useLayoutEffect, useRef, useState } from 'react';
import { appBackLayer, BackLayerContext } from './BackLayer';
import { blockDoubleTap, DOUBLE_TAP_MS, isBlockedTap } from './blockDoubleTap';
import { useOverlayBackHandler } from './useOverlayBackHandler';

export interface Dismissal {
  /** False ignores taps outside, so that an accidental tap doesn't discard a filled form. */
  closesOnTapOutside?: boolean | undefined;
  /**
   * False ignores the back gesture, Escape and dragging. If `closesOnTapOutside` is false as well,
   * only the buttons of the sheet or dialog close it.
   */
  closesOnBack?: boolean | undefined;
}

export interface ModalProps extends Dismissal {
  open: boolean;
  /** Called when the user dismisses the sheet or dialog. */
  onClose: () => void;
  /** Called after the closing animation. */
  onClosed?: (() => void) | undefined;
}

interface ChangeDetails {
  readonly reason: string;
  readonly event: Event;
  cancel(): void;
}

/**
 * Shared behaviour of sheets and dialogs. Returns props for the root component of the UI library.
 */
export function useModal({
  open,
  onClose,
  onClosed,
  closesOnTapOutside = true,
  closesOnBack = true,
}: ModalProps) {
  const layer = use(BackLayerContext);
  // The UI library animates only changes of `open`. So a sheet that is mounted open renders closed
  // first.
  const [isMounted, setMounted] = useState(false);
  useLayoutEffect(() => setMounted(true), []);
  useOverlayBackHandler(open, () => closesOnBack && onClose());
  const openedAt = useRef(0);
  useEffect(() => {
    if (!open) return;
    openedAt.current = Date.now();
    blockDoubleTap();
    return blockDoubleTap;
  }, [open]);

  /**
   * Escape and Android's back gesture may reach any open dialog, but are meant for the topmost one.
   */
  const goBack = (event: Event) => {
    if (event.defaultPrevented) return;
    event.preventDefault();
    if (!appBackLayer.pressBack()) layer.pressBack();
  };

  return {
    open: open && isMounted,
    disablePointerDismissal: !closesOnTapOutside,
    onOpenChange(_: boolean, details: ChangeDetails) {
      const { reason, event } = details;
      const isBack = reason === 'escape-key' || reason === 'close-watcher';
      const isTapOutside = reason === 'outside-press';
      if (isBack) goBack(event);
      // A tap outside right after opening is the second half of the double tap that opened the
      // dialog.
      else if (
        isTapOutside
          ? Date.now() - openedAt.current > DOUBLE_TAP_MS && !isBlockedTap(event)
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
