import { Dialog as BaseDialog } from '@base-ui/react/dialog';
import { X } from 'lucide-react';
import { type ReactNode, useRef } from 'react';
import { useText } from '@/texts';
import { IconButton } from '../IconButton/IconButton';
import { OverlayContainerContext, useOverlayContainer } from '../overlays/OverlayContainerContext';
import { trackKeyboard } from '../overlays/trackKeyboard';
import { type ModalProps, useModal } from '../overlays/useModal';

interface DialogProps extends ModalProps {
  title?: string | undefined;
  /** Name for screen readers, if there is no title. */
  label?: string | undefined;
  /** Adds a close button in the corner. Called when it is tapped. */
  onCloseButtonClick?: (() => void) | undefined;
  children: ReactNode;
}

/** Frame of all dialogs, which appear in the middle of the screen and block the page. */
export function Dialog({ title, label, onCloseButtonClick, children, ...control }: DialogProps) {
  const t = useText();
  const popup = useRef<HTMLDivElement>(null);
  /**
   * On touch screens, focuses the dialog itself: a focus ring around its first button would have no
   * meaning.
   */
  const firstFocus = () => matchMedia('(hover: hover)').matches || popup.current;
  return (
    <BaseDialog.Root {...useModal(control)}>
      <BaseDialog.Portal container={useOverlayContainer()}>
        <BaseDialog.Backdrop className="overlay-backdrop" forceRender />
        <BaseDialog.Viewport ref={trackKeyboard} className="dialog-viewport">
          <BaseDialog.Popup
            ref={popup}
            initialFocus={firstFocus}
            aria-label={title ? undefined : label}
            className="dialog"
          >
            {title && (
              <BaseDialog.Title className="wrap-anywhere px-11 pt-5 text-center font-semibold text-16">
                {title}
              </BaseDialog.Title>
            )}
            {onCloseButtonClick && (
              <div className="absolute end-3 top-3 text-tertiary">
                <IconButton
                  icon={X}
                  label={t('kit_close')}
                  onClick={onCloseButtonClick}
                  data-leave-button
                />
              </div>
            )}
            {/* Menus and other overlays in the dialog are rendered into its own portal, above it. */}
            <OverlayContainerContext value={undefined}>{children}</OverlayContainerContext>
          </BaseDialog.Popup>
        </BaseDialog.Viewport>
      </BaseDialog.Portal>
    </BaseDialog.Root>
  );
}
