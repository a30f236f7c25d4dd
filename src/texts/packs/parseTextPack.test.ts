/*
 * Feeds small packs to `parseTextPack` as JSON and checks what is left: the usable entries, or
 * null when the pack as a whole is refused.
 */
import { expect, test } from 'vitest';
import type { LocaleTag } from '../locales';
import { parseTextPack } from './parseTextPack';

const chinese = { assets_all: '全部', assets_left: '剩余{count}', growth_goTrade: '去交易' };
const english = { assets_all: 'All', assets_left: '{count} left', growth_goTrade: 'Trade now' };

/**
 * For `ru-RU` there are no texts in the pack's own language, so variables are compared with the
 * English ones: `Осталось` fails because `{count} left` has `count`.
 */
const parse = (pack: unknown, locale: LocaleTag = 'en-US') =>
  parseTextPack(JSON.stringify(pack), locale, {
    packLanguage: locale === 'en-US' ? english : locale === 'zh-Hans-CN' ? chinese : {},
    english,
    chinese,
  });

// An unknown key has no built-in text to compare with, so its variables can have any name as long
// as no brace is left over.
test.each<[string, string, string, LocaleTag?]>([
  ['a changed text', 'assets_all', 'Everything'],
  ['a text with its variable in another place', 'assets_left', 'Left: {count}'],
  ['an unknown key', 'common_new', '{any} new'],
  ['a Chinese text for Chinese', 'assets_all', '全部', 'zh-Hans-CN'],
])('accepts %s', (_, key, text, locale) =>
  expect(parse({ [key]: text }, locale)).toEqual({ [key]: text }),
);

// `common_other` keeps the pack from ending up without usable texts, which would give null instead
// of an object.
test.each<[string, string, unknown, LocaleTag?]>([
  ['an empty text', 'assets_all', ' '],
  ['a value that is not a text', 'assets_all', { description: 'x' }],
  ['a note for translators', '@assets_all', 'for translators'],
  ['a Chinese text for another language', 'assets_all', '全部', 'ru-RU'],
  ['an outdated text', 'growth_goTrade', 'User Vip Go Trade'],
  ['a text with an unknown variable', 'assets_left', '{number} left'],
  ['a text without its variable', 'assets_left', 'Осталось', 'ru-RU'],
  ['a text with a syntax error', 'common_new', '}{'],
])('leaves out %s', (_, key, text, locale) =>
  expect(parse({ common_other: 'x', [key]: text }, locale)).toEqual({ common_other: 'x' }),
);

test('rejects a pack of another language, or without texts', () => {
  expect(parse({ '@@locale': 'ru_RU', assets_all: 'Всё' })).toBeNull();
  expect(parse({ '@@locale': 'ru_RU', assets_all: 'Всё' }, 'ru-RU')).toEqual({
    assets_all: 'Всё',
  });
  expect(parse(['assets_all'])).toBeNull();
  expect(parse({})).toBeNull();
});
