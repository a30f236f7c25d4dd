export { l10nTranslate, type TextVariables } from './translate';
export { useText } from './useText';
