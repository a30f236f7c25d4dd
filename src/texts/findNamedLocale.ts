import { findLocale } from './locales';

/** The language that an answer of the exchange names; traditional Chinese has two names there. */
export const findNamedLocale = (name: string) =>
  findLocale(name.replace(/^el(?![a-z])/i, 'zh-Hant'));
