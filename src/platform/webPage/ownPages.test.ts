import { beforeEach, expect, test, vi } from 'vitest';
import { buildConfig, buildSettings, installConfig } from '../config';
import { isOwnPage, opensInApp } from './ownPages';

beforeEach(() => {
  vi.stubGlobal('location', { host: 'tembix.test', origin: 'https://tembix.test' });
  installConfig(buildConfig());
});

test.for([
  ['https://www.tembix.test/zh-hans/cms/privacy?a=1', true],
  ['https://m.tembix.test/', true],
  ['https://M.TEMBIX.TEST:443/', true],
  ['http://www.tembix.test/', false],
  ['https://tembix.test/', false],
  ['https://api.tembix.test/', false],
  ['https://www.tembix.test:8443/', false],
  ['https://www.tembix.test.evil.test/', false],
  ['https://evil.test/?https://www.tembix.test/', false],
  ['https://www.tembix.test@evil.test/', false],
  ['https://user:password@www.tembix.test/', false],
  ['https://www.tembix.test\\@evil.test/', true],
  ['javascript:alert(1)//https://www.tembix.test/', false],
  ['www.tembix.test', false],
] as const)('%s is an own page: %s', ([address, isOwn]) => {
  expect(isOwnPage(address)).toBe(isOwn);
  expect(opensInApp(address)).toBe(isOwn);
});

test('pages of a domain that was found later are strangers', () => {
  const config = buildConfig();
  const found = { apiDomain: 'found.test', homeDomain: 'found.test' };
  const environment = { ...config.environment, ...found };
  installConfig({ ...config, environment });
  expect(isOwnPage('https://www.found.test/')).toBe(false);
  expect(isOwnPage('https://www.tembix.test/')).toBe(true);
});

test('only a test build trusts plain HTTP, and no page from where the app itself comes', () => {
  vi.stubGlobal('location', { host: 'tembix.test', origin: 'http://www.tembix.test' });
  installConfig(buildConfig({ ...buildSettings, env: 'qa' }));
  expect(isOwnPage('http://www.tembix.test/')).toBe(true);
  expect(opensInApp('http://www.tembix.test/')).toBe(false);
  expect(opensInApp('http://m.tembix.test/')).toBe(true);
});
