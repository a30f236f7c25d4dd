export {
  changeLocale,
  currentAppLocale,
  initTexts,
  requestLanguageTag,
  useAppLocale,
} from './appLocale';
export { loadAllTexts } from './displayTexts';
export {
  firstWeekdayOf,
  isRightToLeft,
  type LocaleTag,
  supportedLocales,
  textPackNameOf,
  toExchangeLocale,
} from './locales';
export { parseExchangeLocale } from './parseExchangeLocale';
export { RichText } from './RichText';
export { type TextTable, watchLocale } from './textTable';
export { l10nTranslate, l10nTranslateOr } from './translate';
export { useText, useTextTable } from './useText';
