import { chooseLocale, type LocaleTag, l10nTranslate, supportedLocales } from '@/texts';
import { showLoading } from '@/ui-kit/LoadingOverlay/showLoading';
import { chooseOption } from '@/ui-kit/OptionSheet/chooseOption';
import { offerReload } from '@/ui-kit/overlays/offerReload';
import { watchPlace } from '@/ui-kit/overlays/watchPlace';
import { showToast } from '@/ui-kit/Toast/showToast';

export const languageName = (locale: LocaleTag): string =>
  supportedLocales.find(({ tag }) => tag === locale)?.name ?? '--';

/** Answers whether there is another language now. */
export async function chooseLanguage(present: LocaleTag): Promise<boolean> {
  const chosen = await chooseOption({
    title: l10nTranslate('mine_settingsChooseLanguage'),
    options: supportedLocales.map(({ name }) => name),
    selected: supportedLocales.findIndex(({ tag }) => tag === present),
  });
  const locale = chosen === undefined ? undefined : supportedLocales[chosen];
  if (!locale) return false;
  const isHere = watchPlace();
  const uncover = showLoading();
  try {
    await chooseLocale(locale.tag);
    return true;
  } catch {
    if (!(await offerReload(isHere)) && isHere()) {
      showToast(l10nTranslate('common_networkError'), 'warning');
    }
    return false;
  } finally {
    uncover();
  }
}
