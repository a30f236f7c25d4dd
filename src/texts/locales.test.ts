import { expect, test } from 'vitest';
import { resolveLocale } from './locales';

test.each([
  [['zh_Hans_CN'], 'zh-Hans-CN'],
  [['zh-TW', 'en'], 'zh-Hant-HK'],
  [['zh'], 'zh-Hans-CN'],
  [['zh-Hans-HK'], 'zh-Hans-CN'],
  [['zh-Hant'], 'zh-Hant-HK'],
  [['', 'pt-BR', 'de-AT'], 'de-DE'],
  [['in'], 'id-ID'],
  [['no_such language', 'pt'], 'en-US'],
  [[], 'en-US'],
])('%j is shown in %s', (wanted, locale) => expect(resolveLocale(wanted)).toBe(locale));
