import { externalUrlOf, openExternalLink } from '@/platform/externalLink';
import { l10nTranslate, loadAllTexts } from '@/texts';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';

/** Another app may begin a call, a message or a payment with it. */
async function wantsOtherApp(address: string): Promise<boolean> {
  await loadAllTexts();
  const agreed = await confirm({
    title: l10nTranslate('navigation_otherAppTitle'),
    message: l10nTranslate('navigation_otherAppText', { link: address }),
    confirmText: l10nTranslate('navigation_open'),
    cancelText: l10nTranslate('common_cancel'),
    buttonLayout: 'horizontal',
  });
  return agreed === true;
}

/** Leaves the app for a link that anybody may have written: the browser takes it, or another app after a question. */
export async function openOutside(text: string) {
  const url = externalUrlOf(text);
  if (!url) return;
  const isWebPage = /^https?:$/.test(url.protocol);
  if (isWebPage || (await wantsOtherApp(url.href))) await openExternalLink(url.href);
}
