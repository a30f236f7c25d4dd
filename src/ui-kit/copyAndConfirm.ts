import { writeClipboardText } from '@/platform/clipboard';
import { l10nTranslate } from '@/texts';
import { showToast } from './Toast/showToast';

/**
 * What a copy button does. When there is nothing to copy or the device refuses, the user hears it:
 * the clipboard holds something else. Answers whether it was copied.
 */
export async function copyAndConfirm(text: string): Promise<boolean> {
  const isCopied = text !== '' && (await writeClipboardText(text));
  if (isCopied) showToast(l10nTranslate('common_dwCopySuccess'), 'success');
  else showToast(l10nTranslate('kit_copyFailed'), 'warning');
  return isCopied;
}
