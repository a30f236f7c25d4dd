import { Button } from '../Button/Button';
import { Dialog } from '../Dialog/Dialog';
import type { ModalProps } from '../overlays/useModal';
import { PressableSurface } from '../PressableSurface/PressableSurface';

export type OfferAnswer = 'primary' | 'secondary' | 'link';

export interface Offer {
  title: string;
  message: string;
  primaryText: string;
  secondaryText: string;
  /** Under the buttons: where to read more. */
  linkText: string;
}

interface ActionDialogProps extends Offer, ModalProps {
  onAnswer: (answer: OfferAnswer) => void;
}

/** An offer that can be taken, put off or read about. From code: `await showOffer({ … })`. */
export function ActionDialog({
  title,
  message,
  primaryText,
  secondaryText,
  linkText,
  onAnswer,
  ...modal
}: ActionDialogProps) {
  const button = 'flex-1 basis-0';
  return (
    <Dialog {...modal} title={title} onCross={modal.onClose}>
      <p className="min-h-0 overflow-y-auto whitespace-pre-line px-5 py-8 text-balance text-center text-14 text-secondary">
        {message}
      </p>
      <div className="flex gap-2.5 px-5">
        <Button
          kind="tonal"
          size="medium"
          label={secondaryText}
          className={button}
          onClick={() => onAnswer('secondary')}
        />
        <Button
          size="medium"
          label={primaryText}
          className={button}
          onClick={() => onAnswer('primary')}
        />
      </div>
      <PressableSurface
        className="m-2 h-11 rounded-lg font-medium text-14 text-secondary"
        onClick={() => onAnswer('link')}
      >
        {linkText}
      </PressableSurface>
    </Dialog>
  );
}
