import { beforeEach, expect, test, vi } from 'vitest';
import { buildConfig, installConfig } from '@/platform/config';
import { resetKvStore } from '@/platform/storage';
import '@/texts/testing/setup';
import { openAddress, pop } from '../navigate';
import { provideToNavigation } from '../ports';
import { openPage } from '../stack/Page';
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
  installConfig(buildConfig());
  user.isSignedIn = true;
  user.hasFuturesAccount = true;
  provideToNavigation({
    isSignedIn: () => user.isSignedIn,
    hasFuturesAccount: () => user.hasFuturesAccount,
    selectAssetsTab,
  });
  pageStack.setState({ pages: [openPage({ location: '/main' })], move: null });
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
])('%s leads to %s', ([link, path, args]) => {
  dispatchDeepLink(link);
  expect(topPage()).toMatchObject({ path, args });
});

test.for(['kyc?x=1', 'futuresAgent', 'login', 'register', 'javascript:alert(1)', 'https://', ''])(
  'the link "%s" does nothing for a signed-in user',
  (link) => {
    dispatchDeepLink(link);
    expect(stackedPages()).toHaveLength(1);
  },
);

test('a link for users asks a guest to sign in, once', () => {
  user.isSignedIn = false;
  const links = 'main/asset coin_account zizav kyc earn futuresCopyTrading login'.split(' ');
  for (const link of links) dispatchDeepLink(link);
  expect(stackedPages().map((page) => page.path)).toEqual([MAIN, '/login']);
});

test('a guest who has signed in gets what the link asked for', async () => {
  user.isSignedIn = false;
  dispatchDeepLink('main/asset?symbol=btc');
  expect(topPage()?.path).toBe('/login');
  user.isSignedIn = true;
  pop();
  await expect.poll(() => topPage()?.args).toMatchObject({ pageIndex: 4, symbol: 'BTC' });
});

test('the earn link opens the earn tab of the assets', () => {
  dispatchDeepLink('tembix://earnx');
  expect(topPage()?.args).toMatchObject({ pageIndex: 4 });
  expect(selectAssetsTab).toHaveBeenCalledWith('earn');
});

test.for([
  ['external://https://example.com/a?b=external://c', 'https://example.com/a?b=external://c'],
  ['https://evil.test/app/main/spot', 'https://evil.test/app/main/spot'],
  ['https://m.tembix.test.evil.test/', 'https://m.tembix.test.evil.test/'],
])('the outside link %s leaves the app, within the tap', ([link = '', address]) => {
  dispatchDeepLink(link);
  expect(openExternalLink).toHaveBeenCalledWith(address);
  expect(stackedPages()).toHaveLength(1);
});

test('a link to another app asks first, and shows where it leads', async () => {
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

test('an outside link that comes too late for a tab of its own waits for another tap', () => {
  vi.stubGlobal('navigator', { userActivation: { isActive: false } });
  const url = 'https://example.com/a';
  dispatchDeepLink(url);
  vi.stubGlobal('navigator', { userActivation: { isActive: true } });
  expect(topPage()).toMatchObject({ path: '/goWebView', args: { url } });
});

test.each([
  ['/futures/historyOrderDetail?id=7', '/futures/history', { tab: 'history' }],
  ['/baseKlineMore', '/coinKline/:symbolType', { symbolType: 'spot', symbol: '' }],
])('the old address %s leads to %s', (address, path, args) => {
  expect(openAddress(address)).toBe(true);
  expect(topPage()).toMatchObject({ path, args });
});
