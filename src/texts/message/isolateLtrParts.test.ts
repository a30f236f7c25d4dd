import { expect, test } from 'vitest';
import { isolateDirection, isolateLtrParts } from './isolateLtrParts';

/**
 * Marks texts as `isolateLtrParts` does, but visibly: `{` starts an inserted value, `<` a part that
 * runs from left to right, and `>` ends both.
 */
const withVisibleMarks = (text: string) =>
  isolateLtrParts(text.replace(/\{(.*?)\}/g, (_, value) => isolateDirection(value)))
    .replace(/\u2068/g, '{')
    .replace(/\u2066/g, '<')
    .replace(/\u2069/g, '>');

test.each([
  ['تا 5.2 USDT بفرستید', 'تا <5.2 USDT> بفرستید'],
  ['سهم {12}% است', 'سهم <{12>%> است'],
  ['{5} {USDT} واریز', '<{5> {USDT>> واریز'],
  ['اهرم 10X و VIP 2', 'اهرم <10X> و <VIP 2>'],
  ['رمز 8-20 نویسه، تغییر -3%', 'رمز <8-20> نویسه، تغییر <-3%>'],
  ['≈ {5} {BTC}', '<≈ {5> {BTC>>'],
  ['≈ --', '<≈ -->'],
  // Texts that are displayed correctly anyway stay unchanged, and so do formulas.
  ['{علی} {BTC} را فروخت', '{علی> {BTC> را فروخت'],
  ['1. در 00:00 با Google Authenticator', '1. در 00:00 با Google Authenticator'],
  ['(قیمت / میانگین − 1) × مبلغ', '(قیمت / میانگین − 1) × مبلغ'],
])('marks the parts that run from left to right: %s', (text, expected) =>
  expect(withVisibleMarks(text)).toBe(expected),
);
