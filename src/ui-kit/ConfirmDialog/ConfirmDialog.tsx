import type { ReactNode } from 'react';
import { useText } from '@/texts';
import { Button } from '../Button/Button';
import { Dialog } from '../Dialog/Dialog';
import type { ModalProps } from '../overlays/useModal';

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
  const isRow = buttonLayout === 'horizontal';
  return (
    <Dialog
      {...modal}
      title={title}
      label={message}
      onClose={() => onAnswer(undefined)}
      onCross={showClose ? () => onAnswer(false) : undefined}
    >
      <div
        className={`min-h-0 overflow-y-auto px-5 text-14 ${title ? 'pt-3 text-secondary' : 'pt-6'}`}
      >
        {image && <div className="mb-3 flex justify-center">{image}</div>}
        {content ?? (
          <p
            className={`whitespace-pre-line break-words ${messageAlign === 'center' ? 'text-balance text-center' : ''}`}
          >
            {message}
          </p>
        )}
      </div>
      {buttonLayout !== 'none' && (
        <div className={`flex gap-2.5 p-5 ${isRow ? 'flex-row-reverse' : 'flex-col'}`}>
          <Button
            size="medium"
            label={confirmText ?? t('common_confirm')}
            onClick={() => onAnswer(true)}
          />
          {cancelText && (
            <Button
              size="medium"
              kind="outlined"
              label={cancelText}
              onClick={() => onAnswer(false)}
            />
          )}
        </div>
      )}
    </Dialog>
  );
}
