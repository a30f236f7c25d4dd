/*
 * Checks two ways to a supported locale: `el-GR` means traditional Chinese when the exchange names
 * it, but as a device preference it ends in the English fallback.
 */
import { expect, test } from 'vitest';
import { resolveLocale } from './locales';
import { parseExchangeLocale } from './parseExchangeLocale';

// `zh-Hans-HK` stays simplified because an explicit `hans` outweighs the region.
test.each([
  [['zh_Hans_CN'], 'zh-Hans-CN'],
  [['zh-TW', 'en'], 'zh-Hant-HK'],
  [['zh'], 'zh-Hans-CN'],
  [['zh-Hans-HK'], 'zh-Hans-CN'],
  [['zh-Hant'], 'zh-Hant-HK'],
  [['', 'pt-BR', 'de-AT'], 'de-DE'],
  [['in'], 'id-ID'],
  [['el-GR'], 'en-US'],
  [['no_such language', 'pt'], 'en-US'],
  [[], 'en-US'],
])('for %j, chooses %s', (preferredTags, locale) =>
  expect(resolveLocale(preferredTags)).toBe(locale),
);

test.each(['el_GR', 'el-GR', 'zh_HK', 'zh-TW'])(
  'reads %s from the exchange as traditional Chinese',
  (name) => expect(parseExchangeLocale(name)).toBe('zh-Hant-HK'),
);
