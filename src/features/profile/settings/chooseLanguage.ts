import { changeLocale, type LocaleTag, l10nTranslate, supportedLocales } from '@/texts';
import { showLoading } from '@/ui-kit/LoadingOverlay/showLoading';
import { chooseOption } from '@/ui-kit/OptionSheet/chooseOption';
import { createStillHereCheck } from '@/ui-kit/overlays/createStillHereCheck';
import { offerReload } from '@/ui-kit/overlays/offerReload';
import { showToast } from '@/ui-kit/Toast/showToast';

export const languageName = (locale: LocaleTag): string =>
  supportedLocales.find(({ tag }) => tag === locale)?.name ?? '--';

/**
 * Lets the user choose a language. Returns false if they cancel, or if its texts can't be loaded.
 */
export async function chooseLanguage(current: LocaleTag): Promise<boolean> {
  const index = await chooseOption({
    title: l10nTranslate('mine_settingsChooseLanguage'),
    options: supportedLocales.map(({ name }) => name),
    selected: supportedLocales.findIndex(({ tag }) => tag === current),
  });
  const locale = index === undefined ? undefined : supportedLocales[index];
  if (!locale) return false;
  const isStillHere = createStillHereCheck();
  const hideLoading = showLoading();
  try {
    await changeLocale(locale.tag);
    return true;
  } catch {
    if (!(await offerReload(isStillHere)) && isStillHere()) {
      showToast(l10nTranslate('common_networkError'), 'warning');
    }
    return false;
  } finally {
    hideLoading();
  }
}
