import { expect, it } from 'vitest';
import { readDomainList } from './readDomainList';

it('accepts only plain host names', () => {
  const urls = [
    'a-b.example.io',
    'x1.co',
    '-a.example.io',
    'example.i',
    'https://example.io',
    'example.io/path',
    'example.io:8443',
    'user@example.io',
    'localhost',
    '10.0.0.1',
    'example.io\n',
    7,
  ];
  const BASE_URL = [...urls.map((url) => ({ url })), null, 'example.io'];
  expect(readDomainList({ BASE_URL }).domains).toEqual(['a-b.example.io', 'x1.co']);
  expect(readDomainList({ BASE_URL: 'example.io' }).domains).toEqual([]);
});

it.each([
  [15, 15],
  ['300', 300],
  [14, null],
  ['301', null],
  [60.5, 60],
  ['soon', null],
])('reads a check time of %j as %j', (check_time, seconds) => {
  expect(readDomainList({ check_time }).checkTime).toBe(seconds);
});
