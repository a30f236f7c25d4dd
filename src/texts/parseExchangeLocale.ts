import { findLocale } from './locales';

/**
 * Returns the language that a response of the exchange names. The exchange also uses `el`, the code
 * of Greek, for traditional Chinese.
 */
export const parseExchangeLocale = (name: string) =>
  findLocale(name.replace(/^el(?![a-z])/i, 'zh-Hant'));
