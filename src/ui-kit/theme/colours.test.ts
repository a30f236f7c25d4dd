import { readFileSync } from 'node:fs';
import { expect, test } from 'vitest';
import { priceChangeColour, signedValueColour } from './priceColours';

/** Colours that are the same in both themes, or derived from the price colours. */
const SHARED = /^--color-(\*|white|black|warning|danger|rise|fall|n700|part-\d)$/;

test('defines every colour for the dark and the light theme', () => {
  const sheet = readFileSync(new URL('./colours.css', import.meta.url), 'utf8');
  const colours = (start: string) => {
    const block = sheet.slice(sheet.indexOf(start)).split('}')[0] ?? '';
    return [...block.matchAll(/^ +(--[\w*-]+):/gm)].map(([, name = '']) => name).sort();
  };
  const dark = colours('@theme').filter((name) => !SHARED.test(name));
  expect(dark.length).toBeGreaterThan(20);
  expect(colours(':root[data-colour-scheme="light"]')).toEqual(dark);
});

test.each([
  ['3', 'text-rise', 'text-rise'],
  [-0.0001, 'text-fall', 'text-fall'],
  ['0.00', 'text-rise', 'text-secondary'],
  ['-0.00', 'text-rise', 'text-secondary'],
  ['--', 'text-rise', 'text-secondary'],
  [null, undefined, 'text-secondary'],
])('colours a price change and a profit of %s', (value, changeColour, valueColour) => {
  expect(priceChangeColour(value)).toBe(changeColour);
  expect(signedValueColour(value)).toBe(valueColour);
});
