/*
 * Runs message sources through the parser and the formatter together, and through the variable
 * check on its own. The two treat a leftover brace differently: formatting shows it as plain text,
 * while the check answers null.
 */
import { expect, test } from 'vitest';
import { formatMessage, type TextVariables } from './formatMessage';
import { messageVariables } from './messageVariables';
import { parseMessage } from './parseMessage';

function format(source: string, variables: TextVariables = {}, locale = 'en-US') {
  const plurals = new Intl.PluralRules(locale);
  const missing: string[] = [];
  const text = formatMessage(parseMessage(source), variables, {
    pluralOf: (count) => plurals.select(count),
    formatValue: String,
    onMissing: (name) => missing.push(name),
  });
  // A bare string means that nothing was reported missing, so the tests that expect one also fail
  // on an unexpected report.
  return missing.length > 0 ? { text, missing } : text;
}

const ITEMS = '{count, plural, =0{none} one{one item} other{{count} items}}';
const FILES = '{n, plural, one{{n} файл} few{{n} файла} many{{n} файлов} other{{n} файла}}';

// The count '1' becomes a number before a form is chosen, so it gets `one`. `constructor` ends at
// `other` because the forms are in a Map, where inherited object keys aren't found.
test.each<[string, TextVariables, string]>([
  ['Up to { count } accounts', { count: 4 }, 'Up to 4 accounts'],
  ['{Rate}%', { rate: '0.10' }, '0.10%'],
  ['{first name} it’s {', {}, '{first name} it’s {'],
  [ITEMS, { count: 0 }, 'none'],
  [ITEMS, { count: '1' }, 'one item'],
  [ITEMS, { count: 5 }, '5 items'],
  [`You have ${ITEMS}.`, { count: 2 }, 'You have 2 items.'],
  ['{n, plural, one{a} =1{exactly one} other{b}}', { n: 1 }, 'exactly one'],
  ["{n, plural, other{it''s '{'{n}'}'}}", { n: 7 }, "it's {7}"],
  ['{kind, select, spot{Spot} other{Futures}}', { kind: 'spot' }, 'Spot'],
  ['{kind, select, spot{Spot} other{Futures}}', { kind: 'constructor' }, 'Futures'],
])('formats %s with %o', (source, variables, text) => expect(format(source, variables)).toBe(text));

// Russian uses `one` for 1 and 21, `few` for 3 and `many` for 5.
test('uses the plural forms of each language', () => {
  const counts = [1, 3, 5, 21].map((n) => format(FILES, { n }, 'ru-RU'));
  expect(counts).toEqual(['1 файл', '3 файла', '5 файлов', '21 файл']);
});

test('leaves the place of a missing variable empty, and reports it', () => {
  expect(format('from {rate} on')).toEqual({ text: 'from  on', missing: ['rate'] });
});

// Names come out sorted and once each, so word order in a translation doesn't matter.
test.each([
  ['{b} and {a} and {b}', 'a,b'],
  [ITEMS, 'count'],
  ['no variable', ''],
  ['{count', null],
  ['{first name}', null],
  ['{n, plural, one{x}', null],
  ['a } before', null],
])('finds the variables of "%s": %s', (source, variables) =>
  expect(messageVariables(source)).toBe(variables),
);
