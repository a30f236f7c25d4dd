import { beforeEach, expect, test, vi } from 'vitest';
import { createAppConfig, installConfig } from '@/platform/config';
import { resetKvStore } from '@/platform/storage';
import '@/texts/testing/setup';
import { openPageUrl, pop } from '../navigate';
import { provideToNavigation } from '../ports';
import { createPage } from '../stack/Page';
import { pageStack, stackedPages, topPage } from '../stack/pageStack';
import { dispatchDeepLink } from './dispatchDeepLink';

const openExternalLink = vi.hoisted(() => vi.fn());
vi.mock('@/platform/externalLink', async (original) => ({
  ...(await original<object>()),
  openExternalLink,
}));
const confirm = vi.hoisted(() => vi.fn());
vi.mock('@/ui-kit/ConfirmDialog/confirm', () => ({ confirm }));

const user = { isSignedIn: true, hasFuturesAccount: true };
const selectAssetsTab = vi.fn();

beforeEach(() => {
  vi.stubGlobal('location', { host: 'tembix.test', origin: 'https://tembix.test' });
  installConfig(createAppConfig());
  user.isSignedIn = true;
  user.hasFuturesAccount = true;
  provideToNavigation({
    isSignedIn: () => user.isSignedIn,
    hasFuturesAccount: () => user.hasFuturesAccount,
    selectAssetsTab,
  });
  pageStack.setState({ pages: [createPage({ location: '/main' })], move: null });
});

const MAIN = '/main/:pageIndex/:timestamp';

test.for<[link: string, path: string, args: object]>([
  ['tembix://main/futures?symbol=BTCUSDT', MAIN, { pageIndex: 2, symbol: 'BTCUSDT' }],
  ['main/spot?symbol=ethusdt&side=BUY', MAIN, { pageIndex: 3, symbol: 'ETHUSDT', side: 'BUY' }],
  ['main/unknown', MAIN, { pageIndex: 0 }],
  ['coinmap_market', MAIN, { pageIndex: 1 }],
  ['tembix://coinmap_trading?ETH_USDT', MAIN, { pageIndex: 3, symbol: 'ETHUSDT', side: 'BUY' }],
  ['coinmap_details?eth_usdt', '/coinKline/:symbolType', { symbolType: 'spot', symbol: 'ETHUSDT' }],
  ['future_details?btcusdt', '/coinKline/:symbolType', { symbolType: 'future' }],
  ['tembix://recharge?usdt', '/depositHome', { coin: 'USDT' }],
  ['recharge', '/depositHome', { coin: '' }],
  ['account_transfer?usdt', '/dwTransferScreen', { fromAccount: 'spot', toAccount: 'futures' }],
  ['TEMBIX://KYC', '/kycHome', {}],
  ['real_name_check', '/kycHome', {}],
  ['myFeeRates', '/myFeeRatesScreen', {}],
  ['tembix://feedback', '/personalFeedback', {}],
  ['tembix://feedback?12', '/personalFeedbackIssueDetails', { id: '12' }],
  ['earnCalculator', '/earnHomeScreen', {}],
  ['futuresCopyTrading', '/futuresCopyTradingMainScreen', {}],
  ['https://m.tembix.test/app/main/spot?a=1', MAIN, { pageIndex: 3 }],
  ['https://m.tembix.test/zh_CN/news', '/goWebView', { url: 'https://m.tembix.test/zh_CN/news' }],
  ['https://www.tembix.test/assets/red-packet?code=A%20B', '/assets/red-packet', { code: 'A B' }],
  ['welfareCenter', '/goWebView', { url: expect.stringMatching(/redirect=benefits$/) }],
])('resolves the link %s to the page %s', ([link, path, args]) => {
  dispatchDeepLink(link);
  expect(topPage()).toMatchObject({ path, args });
});

test.for(['kyc?x=1', 'futuresAgent', 'login', 'register', 'javascript:alert(1)', 'https://', ''])(
  'ignores the link "%s" if the user is signed in',
  (link) => {
    dispatchDeepLink(link);
    expect(stackedPages()).toHaveLength(1);
  },
);

test('opens the sign-in page only once for several links that need an account', () => {
  user.isSignedIn = false;
  const links = 'main/asset coin_account zizav kyc earn futuresCopyTrading login'.split(' ');
  for (const link of links) dispatchDeepLink(link);
  expect(stackedPages().map((page) => page.path)).toEqual([MAIN, '/login']);
});

test('opens the page of a link after the user has signed in', async () => {
  user.isSignedIn = false;
  dispatchDeepLink('main/asset?symbol=btc');
  expect(topPage()?.path).toBe('/login');
  user.isSignedIn = true;
  pop();
  await expect.poll(() => topPage()?.args).toMatchObject({ pageIndex: 4, symbol: 'BTC' });
});

test('opens the earn tab of the assets page for the earn link', () => {
  dispatchDeepLink('tembix://earnx');
  expect(topPage()?.args).toMatchObject({ pageIndex: 4 });
  expect(selectAssetsTab).toHaveBeenCalledWith('earn');
});

test.for([
  ['external://https://example.com/a?b=external://c', 'https://example.com/a?b=external://c'],
  ['https://evil.test/app/main/spot', 'https://evil.test/app/main/spot'],
  ['https://m.tembix.test.evil.test/', 'https://m.tembix.test.evil.test/'],
])('opens the external link %s outside the app right after a tap', ([link = '', url]) => {
  dispatchDeepLink(link);
  expect(openExternalLink).toHaveBeenCalledWith(url);
  expect(stackedPages()).toHaveLength(1);
});

test('asks the user before a link opens another app, and shows the link', async () => {
  await resetKvStore();
  openExternalLink.mockClear();
  for (const agreed of [false, true]) {
    confirm.mockResolvedValueOnce(agreed);
    dispatchDeepLink('tembix://external://tg://resolve?domain=x');
  }
  await expect.poll(() => openExternalLink.mock.calls).toEqual([['tg://resolve?domain=x']]);
  expect(confirm).toHaveBeenCalledTimes(2);
  expect(confirm.mock.lastCall?.[0].message).toContain('tg://resolve?domain=x');
  dispatchDeepLink('external://javascript:alert(1)');
  expect(confirm).toHaveBeenCalledTimes(2);
});

test('waits for another tap if it is too late to open a new browser tab for an external link', () => {
  vi.stubGlobal('navigator', { userActivation: { isActive: false } });
  const url = 'https://example.com/a';
  dispatchDeepLink(url);
  vi.stubGlobal('navigator', { userActivation: { isActive: true } });
  expect(topPage()).toMatchObject({ path: '/goWebView', args: { url } });
});

test.each([
  ['/futures/historyOrderDetail?id=7', '/futures/history', { tab: 'history' }],
  ['/baseKlineMore', '/coinKline/:symbolType', { symbolType: 'spot', symbol: '' }],
])('redirects the outdated URL %s to %s', (url, path, args) => {
  expect(openPageUrl(url)).toBe(true);
  expect(topPage()).toMatchObject({ path, args });
});
