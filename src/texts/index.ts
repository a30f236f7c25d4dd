export {
  chooseLocale,
  currentAppLocale,
  initTexts,
  requestLanguageTag,
  useAppLocale,
} from './appLocale';
export { loadAllTexts } from './loadTexts';
export { type LocaleTag, supportedLocales } from './locales';
export { l10nTranslate } from './translate';
export { useText } from './useText';
