import { Dialog as Library } from '@base-ui/react/dialog';
import type { ReactNode } from 'react';
import { useText } from '@/texts';
import { Button } from '../Button/Button';
import { Dialog } from '../Dialog/Dialog';
import type { ModalProps } from '../overlays/useModal';
import { TwoButtonBar } from '../TwoButtonBar/TwoButtonBar';

export interface Question {
  title?: string | undefined;
  message?: string | undefined;
  messageAlign?: 'center' | 'start' | undefined;
  /** A picture under the title. */
  image?: ReactNode;
  /** Stands in place of the message. */
  content?: ReactNode;
  /** "Confirm" unless given. */
  confirmText?: string | undefined;
  /** Without it there is only the one button. */
  cancelText?: string | undefined;
  /** `none` for content with buttons of its own. */
  buttonLayout?: 'vertical' | 'horizontal' | 'none' | undefined;
  /** A cross in the corner, which answers like the cancel button. */
  showClose?: boolean | undefined;
}

interface ConfirmDialogProps extends Question, Omit<ModalProps, 'onClose'> {
  /** True for the confirm button, false for the cancel button, undefined when the user turns it away. */
  onAnswer: (agreed: boolean | undefined) => void;
}

/** The general question and notice in the middle of the screen. From code: `await confirm({ … })`. */
export function ConfirmDialog({
  title,
  message,
  messageAlign = 'center',
  image,
  content,
  confirmText,
  cancelText,
  buttonLayout = 'vertical',
  showClose = false,
  onAnswer,
  ...modal
}: ConfirmDialogProps) {
  const t = useText();
  const agree = { label: confirmText ?? t('common_confirm'), onClick: () => onAnswer(true) };
  const refuse = cancelText ? { label: cancelText, onClick: () => onAnswer(false) } : undefined;
  // Without a title the message is the dialog's name already.
  const Message = title ? Library.Description : 'p';
  return (
    <Dialog
      {...modal}
      title={title}
      label={message}
      onClose={() => onAnswer(undefined)}
      onCross={showClose ? () => onAnswer(false) : undefined}
    >
      <div
        className={`min-h-0 overflow-y-auto px-5 pb-5 text-14 ${title ? 'pt-3 text-secondary' : 'pt-6'}`}
      >
        {image && <div className="mb-3 flex justify-center">{image}</div>}
        {content ?? (
          <Message
            className={`wrap-anywhere whitespace-pre-line ${messageAlign === 'center' ? 'text-balance text-center' : ''}`}
          >
            {message}
          </Message>
        )}
      </div>
      {buttonLayout === 'horizontal' && (
        <div className="px-5 pb-5">
          <TwoButtonBar size="medium" primary={agree} secondary={refuse} />
        </div>
      )}
      {buttonLayout === 'vertical' && (
        <div className="space-y-2.5 px-5 pb-5">
          <Button size="medium" {...agree} />
          {refuse && <Button size="medium" kind="outlined" {...refuse} />}
        </div>
      )}
    </Dialog>
  );
}
