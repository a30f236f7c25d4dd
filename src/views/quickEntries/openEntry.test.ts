import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { readQuickEntries } from '@/data/quickEntries';
import { currentLocation, go } from '@/navigation';
import { createAppConfig, installConfig } from '@/platform/config';
import { openEntry } from './openEntry';

beforeEach(() => {
  vi.stubGlobal('location', { host: 'tembix.test', origin: 'https://tembix.test' });
  installConfig(createAppConfig());
  go('/main');
});
afterEach(() => vi.unstubAllGlobals());

const open = (link: object) => {
  const [entry] = readQuickEntries([{ id: 1, ...link }]);
  return entry !== undefined && openEntry(entry);
};

test.each([
  [{ urlType: 1, nativeUrl: 'tembix:///quick_entry_settings' }, '/settings'],
  [{ urlType: 1, nativeUrl: 'quick_entry_notice' }, '/noticeListScreen'],
  [{ urlType: 1, nativeUrl: 'tembix://vipCenter' }, '/userMyVipLevelScreen'],
  [{ urlType: 2, httpUrl: 'https://m.tembix.test/en-us/a' }, '/goWebView'],
  [{ openMode: 'popup', nativeUrl: 'vipCenter' }, '/userMyVipLevelScreen'],
  [{ openMode: 'url', nativeUrl: 'vipCenter', httpUrl: 'https://m.tembix.test' }, '/goWebView'],
  [
    { openMode: 'url', nativeUrl: 'quick_entry_about', httpUrl: 'https://m.tembix.test' },
    '/personalAbout',
  ],
  // Deposits and withdrawals require the user to sign in.
  [{ urlType: 3, popupKey: ' Deposit_Method_Menu ' }, '/login'],
  [{ openMode: 'popup', nativeUrl: 'wallet/withdraw?usdt' }, '/login'],
])('link %j opens %s', (link, location) => {
  expect(open(link)).toBe(true);
  expect(currentLocation()).toBe(location);
});

test.each([
  { urlType: 1, nativeUrl: ' ', httpUrl: 'https://x.y' },
  { urlType: 2, httpUrl: 'ftp://x' },
  { urlType: 3, popupKey: 'another_menu' },
  {},
])('link %j opens nothing', (link) => {
  expect(open(link)).toBe(false);
  expect(currentLocation()).toBe('/main');
});
