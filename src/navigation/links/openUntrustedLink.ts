import { externalUrlOf, openExternalLink } from '@/platform/externalLink';
import { l10nTranslate, loadAllTexts } from '@/texts';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';

/** Asks the user first, as another app may start a call, a message or a payment with the link. */
async function confirmOtherApp(url: string): Promise<boolean> {
  await loadAllTexts();
  const agreed = await confirm({
    title: l10nTranslate('navigation_otherAppTitle'),
    message: l10nTranslate('navigation_otherAppText', { link: url }),
    confirmText: l10nTranslate('navigation_open'),
    cancelText: l10nTranslate('common_cancel'),
    buttonLayout: 'horizontal',
  });
  return agreed === true;
}

/**
 * Opens an untrusted link outside the app: web pages in the browser, other links in their app if
 * the user agrees.
 */
export async function openUntrustedLink(text: string) {
  const url = externalUrlOf(text);
  if (!url) return;
  const isWebPage = /^https?:$/.test(url.protocol);
  if (isWebPage || (await confirmOtherApp(url.href))) await openExternalLink(url.href);
}
