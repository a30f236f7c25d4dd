import { Dialog as Library } from '@base-ui/react/dialog';
import { X } from 'lucide-react';
import { type ReactNode, useRef } from 'react';
import { useText } from '@/texts';
import { IconButton } from '../IconButton/IconButton';
import { OverlayPlaceContext, useOverlayPlace } from '../overlays/OverlayPlaceContext';
import { trackKeyboard } from '../overlays/trackKeyboard';
import { type ModalProps, useModal } from '../overlays/useModal';

interface DialogProps extends ModalProps {
  title?: string | undefined;
  /** Names the dialog for those who can't see it, where it has no title. */
  label?: string | undefined;
  /** Shows a cross in the corner, which does this. */
  onCross?: (() => void) | undefined;
  children: ReactNode;
}

/** The frame of everything that stands in the middle of the screen and waits for the user. */
export function Dialog({ title, label, onCross, children, ...modal }: DialogProps) {
  const t = useText();
  const popup = useRef<HTMLDivElement>(null);
  /** On a phone, the mark around the first button of a dialog that opens by itself tells nobody anything. */
  const firstFocus = () => matchMedia('(hover: hover)').matches || popup.current;
  return (
    <Library.Root {...useModal(modal)}>
      <Library.Portal container={useOverlayPlace()}>
        <Library.Backdrop className="overlay-backdrop" forceRender />
        <Library.Viewport ref={trackKeyboard} className="dialog-viewport">
          <Library.Popup
            ref={popup}
            initialFocus={firstFocus}
            aria-label={title ? undefined : label}
            className="dialog"
          >
            {title && (
              <Library.Title className="wrap-anywhere px-11 pt-5 text-center font-semibold text-16">
                {title}
              </Library.Title>
            )}
            {onCross && (
              <div className="absolute end-3 top-3 text-tertiary">
                <IconButton icon={X} label={t('kit_close')} onClick={onCross} data-way-out />
              </div>
            )}
            <OverlayPlaceContext value={undefined}>{children}</OverlayPlaceContext>
          </Library.Popup>
        </Library.Viewport>
      </Library.Portal>
    </Library.Root>
  );
}
