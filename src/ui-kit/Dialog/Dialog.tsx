import { Dialog as Library } from '@base-ui/react/dialog';
import type { ReactNode } from 'react';
import { OverlayPlaceContext, useOverlayPlace } from '../overlays/OverlayPlaceContext';
import { type ModalProps, useModal } from '../overlays/useModal';

interface DialogProps extends ModalProps {
  title?: string | undefined;
  /** Names the dialog for those who can't see it, where it has no title. */
  label?: string | undefined;
  children: ReactNode;
}

/** The frame of everything that stands in the middle of the screen and waits for the user. */
export function Dialog({ title, label, children, ...modal }: DialogProps) {
  return (
    <Library.Root {...useModal(modal)}>
      <Library.Portal container={useOverlayPlace()}>
        <Library.Backdrop className="overlay-backdrop" forceRender />
        <Library.Viewport className="dialog-viewport">
          <Library.Popup className="dialog" aria-label={title ? undefined : label}>
            {title && (
              <Library.Title className="px-5 pt-5 text-center font-semibold text-16">
                {title}
              </Library.Title>
            )}
            <OverlayPlaceContext value={undefined}>{children}</OverlayPlaceContext>
          </Library.Popup>
        </Library.Viewport>
      </Library.Portal>
    </Library.Root>
  );
}
