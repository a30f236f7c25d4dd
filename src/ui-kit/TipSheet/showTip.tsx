import type { ReactNode } from 'react';
import { l10nTranslate } from '@/texts';
import { Button } from '../Button/Button';
import { openSheet } from '../Sheet/openSheet';

interface Tip {
  title: string;
  message: ReactNode;
  /** By default "Confirm". */
  confirmText?: string;
}

/**
 * Explains something in a sheet with one button. Resolves to true if the user taps the button, and
 * to false if they close the sheet.
 */
export async function showTip({ title, message, confirmText }: Tip): Promise<boolean> {
  const result = await openSheet<true>({
    title,
    content: () => <div className="whitespace-pre-line text-14 text-secondary">{message}</div>,
    footer: (close) => (
      <Button label={confirmText ?? l10nTranslate('common_confirm')} onClick={() => close(true)} />
    ),
  });
  return result === true;
}
