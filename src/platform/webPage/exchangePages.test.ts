import { beforeEach, expect, test, vi } from 'vitest';
import { buildSettings, createAppConfig, installConfig } from '../config';
import { canOpenInApp, isExchangePage } from './exchangePages';

beforeEach(() => {
  vi.stubGlobal('location', { host: 'tembix.test', origin: 'https://tembix.test' });
  installConfig(createAppConfig());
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
] as const)('%s belongs to the exchange: %s', ([url, isOwn]) => {
  expect(isExchangePage(url)).toBe(isOwn);
  expect(canOpenInApp(url)).toBe(isOwn);
});

test("doesn't trust the pages of a domain to which the app has switched", () => {
  const config = createAppConfig();
  const found = { apiDomain: 'found.test', homeDomain: 'found.test' };
  const environment = { ...config.environment, ...found };
  installConfig({ ...config, environment });
  expect(isExchangePage('https://www.found.test/')).toBe(false);
  expect(isExchangePage('https://www.tembix.test/')).toBe(true);
});

test("trusts plain HTTP only in test builds, and doesn't open pages from the app's own origin", () => {
  vi.stubGlobal('location', { host: 'tembix.test', origin: 'http://www.tembix.test' });
  installConfig(createAppConfig({ ...buildSettings, env: 'qa' }));
  expect(isExchangePage('http://www.tembix.test/')).toBe(true);
  expect(canOpenInApp('http://www.tembix.test/')).toBe(false);
  expect(canOpenInApp('http://m.tembix.test/')).toBe(true);
});
