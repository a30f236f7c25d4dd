export {
  chooseLocale,
  currentAppLocale,
  initTexts,
  requestLanguageTag,
  useAppLocale,
} from './appLocale';
export { findNamedLocale } from './findNamedLocale';
export { loadAllTexts } from './loadTexts';
export {
  exchangeNameOf,
  firstWeekdayOf,
  isRightToLeft,
  type LocaleTag,
  packOf,
  supportedLocales,
} from './locales';
export { RichText } from './RichText';
export { type TextTable, watchLocale } from './table';
export { l10nTranslate, l10nTranslateOr } from './translate';
export { useText, useTextTable } from './useText';
