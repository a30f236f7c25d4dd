/*
 * Lets the user pick a language from a sheet and applies it behind a loading overlay.
 */
import { chooseLocale, type LocaleTag, l10nTranslate, supportedLocales } from '@/texts';
import { whileLoading } from '@/ui-kit/LoadingOverlay/showLoading';
import { chooseOption } from '@/ui-kit/OptionSheet/chooseOption';
import { showToast } from '@/ui-kit/Toast/showToast';

export const languageName = (locale: LocaleTag): string =>
  supportedLocales.find(({ tag }) => tag === locale)?.name ?? '--';

/** What the exchange writes is asked for again by itself: its answers are kept by language. */
export async function chooseLanguage(present: LocaleTag) {
  // The sheet works with positions, so `options` and `selected` must both follow the order of
  // `supportedLocales`.
  const chosen = await chooseOption({
    title: l10nTranslate('mine_settingsChooseLanguage'),
    options: supportedLocales.map(({ name }) => name),
    selected: supportedLocales.findIndex(({ tag }) => tag === present),
  });
  // Without a choice, `chosen` is undefined and nothing changes. Index 0 is a valid choice, hence
  // the explicit comparison.
  const locale = chosen === undefined ? undefined : supportedLocales[chosen];
  if (!locale) return;
  // A failure ends in a toast, so the caller's promise doesn't reject because of it.
  await whileLoading(chooseLocale(locale.tag)).catch(() =>
    showToast(l10nTranslate('common_networkError')),
  );
}
