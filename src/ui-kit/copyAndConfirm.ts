import { writeClipboardText } from '@/platform/clipboard';
import { l10nTranslate } from '@/texts';
import { showToast } from './Toast/showToast';

/** What a copy button does. When the device refuses, the user hears it: the clipboard holds something else. */
export async function copyAndConfirm(text: string): Promise<void> {
  if (await writeClipboardText(text)) showToast(l10nTranslate('common_dwCopySuccess'), 'success');
  else showToast(l10nTranslate('kit_copyFailed'), 'warning');
}
