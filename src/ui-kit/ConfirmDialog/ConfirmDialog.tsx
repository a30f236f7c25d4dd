import { Dialog as BaseDialog } from '@base-ui/react/dialog';
import type { ReactNode } from 'react';
import { useText } from '@/texts';
import { Button } from '../Button/Button';
import { Dialog } from '../Dialog/Dialog';
import type { ModalProps } from '../overlays/useModal';
import { TwoButtonBar } from '../TwoButtonBar/TwoButtonBar';

export interface ConfirmDialogOptions {
  title?: string | undefined;
  message?: string | undefined;
  messageAlign?: 'center' | 'start' | undefined;
  /** Picture below the title. */
  image?: ReactNode;
  /** Shown instead of the message. */
  content?: ReactNode;
  /** Defaults to "Confirm". */
  confirmText?: string | undefined;
  /** If omitted, there is no cancel button. */
  cancelText?: string | undefined;
  /** `none` for content that has its own buttons. */
  buttonLayout?: 'vertical' | 'horizontal' | 'none' | undefined;
  /** Whether there is a close button in the corner. It has the same result as the cancel button. */
  showClose?: boolean | undefined;
}

interface ConfirmDialogProps extends ConfirmDialogOptions, Omit<ModalProps, 'onClose'> {
  /**
   * Called with true for the confirm button, false for the cancel button, and undefined if the user
   * dismisses the dialog.
   */
  onAnswer: (agreed: boolean | undefined) => void;
}

/** Dialog for questions and notices. Usually opened with `await confirm({ … })`. */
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
  const confirmButton = {
    label: confirmText ?? t('common_confirm'),
    onClick: () => onAnswer(true),
  };
  const cancelButton = cancelText
    ? { label: cancelText, onClick: () => onAnswer(false) }
    : undefined;
  // Without a title, the message is already the name of the dialog.
  const Message = title ? BaseDialog.Description : 'p';
  return (
    <Dialog
      {...modal}
      title={title}
      label={message}
      onClose={() => onAnswer(undefined)}
      onCloseButtonClick={showClose ? () => onAnswer(false) : undefined}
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
          <TwoButtonBar size="medium" primary={confirmButton} secondary={cancelButton} />
        </div>
      )}
      {buttonLayout === 'vertical' && (
        <div className="space-y-2.5 px-5 pb-5">
          <Button size="medium" {...confirmButton} />
          {cancelButton && <Button size="medium" kind="outlined" {...cancelButton} />}
        </div>
      )}
    </Dialog>
  );
}
