import { expect, test } from 'vitest';
import { fixKhmerLineBreaks } from './fixKhmerLineBreaks';

/** Shows `|` where a line can break, and `+` where it can't. */
const withVisibleMarks = (text: string) =>
  fixKhmerLineBreaks(text).replaceAll('\u2060', '+').replaceAll('\u200b', '|');

test.each([
  ['គណនីស្ប៉ត', 'គណនី|ស្ប៉+ត'],
  ['ហ្វូឆឺស៍ USDT', 'ហ្វូ+ឆឺ+ស៍ USDT'],
  ['បិទប៉ូស៊ីស្យុងនេះ។', 'បិទ|ប៉ូ+ស៊ី+ស្យុ+ង|នេះ។'],
  ['ម៉ាជីនហ្វូឆឺស៍។', 'ម៉ា+ជី+ន|ហ្វូ+ឆឺ+ស៍។'],
  ['ការជួញដូររបស់អ្នក', 'ការ|ជួ+ញ+ដូ+រ|របស់អ្នក'],
  ['ទ្រព្យសកម្ម {amount}', 'ទ្រព្យសកម្ម {amount}'],
])('keeps the words in %s whole', (text, expected) => {
  expect(withVisibleMarks(text)).toBe(expected);
});
