import { writeClipboardText } from '@/platform/clipboard';
import { l10nTranslate } from '@/texts';
import { showToast } from './Toast/showToast';

/**
 * Copies a text and confirms it in a message. If there is nothing to copy or the device refuses,
 * shows a warning: the user would otherwise paste what was in the clipboard before. Returns whether
 * the text was copied.
 */
export async function copyAndConfirm(text: string): Promise<boolean> {
  const isCopied = text !== '' && (await writeClipboardText(text));
  if (isCopied) showToast(l10nTranslate('common_dwCopySuccess'), 'success');
  else showToast(l10nTranslate('kit_copyFailed'), 'warning');
  return isCopied;
}
