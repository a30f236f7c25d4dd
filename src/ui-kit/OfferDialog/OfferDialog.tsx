/*
 * Shows an offer that the user answers with one of two buttons or a link, each of which reports
 * its own `OfferChoice`. The component holds no state and doesn't close itself on a choice.
 * `showOffer` passes the overlay's `close` as `onChoose`, so a choice both closes the dialog and
 * becomes the result.
 */
import { Button } from '../Button/Button';
import { Dialog } from '../Dialog/Dialog';
import type { ModalProps } from '../overlays/useModal';
import { PressableSurface } from '../PressableSurface/PressableSurface';

export type OfferChoice = 'primary' | 'secondary' | 'link';

export interface OfferDialogOptions {
  title: string;
  message: string;
  primaryText: string;
  secondaryText: string;
  /** Text of the link below the buttons. */
  linkText: string;
}

/**
 * The modal props pass through to `Dialog`. Its close button calls `onClose` and not `onChoose`,
 * so that closing stays distinct from the three choices.
 */
interface OfferDialogProps extends OfferDialogOptions, ModalProps {
  onChoose: (choice: OfferChoice) => void;
}

/**
 * Dialog with a message, and with two buttons and a link to choose from. In code: `await
 * showOffer({ … })`.
 */
export function OfferDialog({
  title,
  message,
  primaryText,
  secondaryText,
  linkText,
  onChoose,
  ...modal
}: OfferDialogProps) {
  // A zero basis with equal growth makes both buttons equally wide, however different their texts
  // are.
  const buttonClassName = 'flex-1 basis-0';
  return (
    <Dialog {...modal} title={title} onCloseButtonClick={modal.onClose}>
      <p className="min-h-0 overflow-y-auto whitespace-pre-line px-5 py-8 text-balance text-center text-14 text-secondary">
        {message}
      </p>
      <div className="flex gap-2.5 px-5">
        <Button
          kind="tonal"
          size="medium"
          label={secondaryText}
          className={buttonClassName}
          onClick={() => onChoose('secondary')}
        />
        <Button
          size="medium"
          label={primaryText}
          className={buttonClassName}
          onClick={() => onChoose('primary')}
        />
      </div>
      <PressableSurface
        className="m-2 h-11 rounded-lg font-medium text-14 text-secondary"
        onClick={() => onChoose('link')}
      >
        {linkText}
      </PressableSurface>
    </Dialog>
  );
}
