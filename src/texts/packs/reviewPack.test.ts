/*
 * Passes small packs as JSON to `reviewPack` and compares the result, which is either an object
 * with the accepted entries or null for a refused pack.
 */
import { expect, test } from 'vitest';
import type { LocaleTag } from '../locales';
import { reviewPack } from './reviewPack';

const chinese = { assets_all: '全部', assets_left: '剩余{count}', growth_goTrade: '去交易' };
const english = { assets_all: 'All', assets_left: '{count} left', growth_goTrade: 'Trade now' };

/**
 * Only `en-US` and `zh-Hans-CN` get sample texts of their own language; a `ru-RU` pack comes with
 * just the English and Chinese ones.
 */
const review = (pack: unknown, locale: LocaleTag = 'en-US') =>
  reviewPack(JSON.stringify(pack), locale, {
    language: locale === 'en-US' ? english : locale === 'zh-Hans-CN' ? chinese : {},
    english,
    chinese,
  });

test.each<[string, string, string, LocaleTag?]>([
  ['a better text', 'assets_all', 'Everything'],
  ['the variable elsewhere', 'assets_left', 'Left: {count}'],
  ['a key that the app does not know', 'common_new', '{any} new'],
  ['Chinese for Chinese', 'assets_all', '全部', 'zh-Hans-CN'],
])('takes %s', (_, key, text, locale) =>
  expect(review({ [key]: text }, locale)).toEqual({ [key]: text }),
);

// The valid `common_other` in each pack shows that one bad entry doesn't take the others with it.
test.each<[string, string, unknown, LocaleTag?]>([
  ['an empty text', 'assets_all', ' '],
  ['no text', 'assets_all', { description: 'x' }],
  ['a note', '@assets_all', 'for translators'],
  ['a text that is still Chinese', 'assets_all', '全部', 'ru-RU'],
  ['an outdated text', 'growth_goTrade', 'User Vip Go Trade'],
  ['another variable', 'assets_left', '{number} left'],
  ['a lost variable', 'assets_left', 'Осталось', 'ru-RU'],
  ['a broken message', 'common_new', '}{'],
])('leaves out %s', (_, key, text, locale) =>
  expect(review({ common_other: 'x', [key]: text }, locale)).toEqual({ common_other: 'x' }),
);

test('a pack of another language, or none at all, is refused', () => {
  expect(review({ '@@locale': 'ru_RU', assets_all: 'Всё' })).toBeNull();
  expect(review({ '@@locale': 'ru_RU', assets_all: 'Всё' }, 'ru-RU')).toEqual({
    assets_all: 'Всё',
  });
  expect(review(['assets_all'])).toBeNull();
  expect(review({})).toBeNull();
});
