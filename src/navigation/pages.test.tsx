import { useEffect, useState } from 'react';
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { showLoading } from '@/ui-kit/LoadingOverlay/showLoading';
import { DOUBLE_TAP_MS } from '@/ui-kit/overlays/coverLastTap';
import { OverlayHost } from '@/ui-kit/overlays/OverlayHost';
import { useBackHandler } from '@/ui-kit/overlays/useBackHandler';
import { useOverlay } from '@/ui-kit/overlays/useOverlay';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import {
  closePage,
  go,
  installScreens,
  pop,
  popUntilOrPush,
  provideToNavigation,
  push,
  returnToPageBefore,
  useLeavePrompt,
  usePage,
} from '.';
import { mayInterrupt } from './interruptions';
import { stackedPages, topPage } from './stack/pageStack';
import { openPages } from './testing/openPages';
import { keepFocus } from './view/keepFocus';

const session = { isSignedIn: false };
const running = vi.fn();
const askBeforeLeaving = vi.fn();

function MainScreen({ pageIndex }: { pageIndex: number }) {
  const [count, setCount] = useState(0);
  useLeavePrompt(askBeforeLeaving);
  useEffect(() => {
    running(true);
    return () => running(false);
  }, []);
  return (
    <div data-testid="main-list" className="h-full overflow-auto">
      <h1>Tab {pageIndex}</h1>
      <button type="button" onClick={() => setCount(count + 1)}>
        Count {count}
      </button>
      <button type="button" onClick={() => push('/settings')}>
        Open settings
      </button>
      <div className="h-[3000px]" />
    </div>
  );
}

function CoinScreen() {
  const { close } = usePage<'/assetSearch'>();
  return (
    <button type="button" onClick={() => close('BTC')}>
      Choose
    </button>
  );
}

function SettingsScreen() {
  const [isSheetOpen, setSheetOpen] = useState(false);
  useOverlay(isSheetOpen, () => setSheetOpen(false));
  return (
    <>
      <h1>Settings</h1>
      <button type="button" onClick={() => setSheetOpen(true)}>
        Open sheet
      </button>
      {isSheetOpen && <p>A sheet</p>}
    </>
  );
}

function WizardScreen() {
  const [step, setStep] = useState(2);
  useBackHandler(step > 1, () => setStep(step - 1));
  return <h1>Step {step}</h1>;
}

function TabsScreen() {
  const [isLeft, setLeft] = useState(false);
  return (
    <>
      <h1>Tabs</h1>
      <PageFrame>
        <div hidden={isLeft} tabIndex={-1}>
          <button type="button" onClick={() => setLeft(true)}>
            To the other tab
          </button>
        </div>
      </PageFrame>
    </>
  );
}

const TwoLinesScreen = () => (
  <h1>
    <div>Orders</div>
    <div>Spot</div>
  </h1>
);

function OrderScreen() {
  const [step, setStep] = useState(0);
  useEffect(() => {
    const timer = step === 1 && setTimeout(() => setStep(2), 300);
    return () => clearTimeout(timer || undefined);
  }, [step]);
  return (
    <PageFrame>
      <button type="button" disabled={step === 1} onClick={() => setStep(1)}>
        Send
      </button>
      {step < 3 && (
        <button type="button" onClick={() => setStep(3)}>
          Cancel
        </button>
      )}
    </PageFrame>
  );
}

beforeEach(() => {
  session.isSignedIn = false;
  running.mockClear();
  askBeforeLeaving.mockClear();
  provideToNavigation({ isSignedIn: () => session.isSignedIn });
  installScreens({
    '/main/:pageIndex/:timestamp': async () => MainScreen,
    '/settings': async () => SettingsScreen,
    '/themes': async () => WizardScreen,
    '/assetSearch': async () => CoinScreen,
    '/currency': async () => () => <h1>Currency</h1>,
    '/login': async () => () => <h1>Sign in</h1>,
    '/kycHome': async () => () => <h1>Identity</h1>,
    '/coinKline/:symbolType':
      async () =>
      ({ symbol }) => <h1>Chart {symbol}</h1>,
    '/resetNewPassword': async () => () => <h1>New password</h1>,
  });
});

const heading = (name: string) => expect.element(page.getByRole('heading', { name, exact: true }));
const address = () => expect.poll(() => location.pathname + location.search);

test('a covered page keeps its state and scroll position while its effects rest', async () => {
  await openPages('/main');
  await page.getByText('Count 0').click();
  const list = page.getByTestId('main-list').element();
  list.scrollTop = 20;

  push('/currency');
  await heading('Currency').toBeVisible();
  await expect.poll(() => running.mock.lastCall).toEqual([false]);

  history.back();
  await expect.poll(() => running.mock.lastCall).toEqual([true]);
  await expect.element(page.getByText('Count 1')).toBeVisible();
  expect(list.scrollTop).toBe(20);
});

test('the browser goes back and forward through the pages', async () => {
  await openPages('/main');
  push('/settings');
  push('/themes');
  push('/coinKline/spot', { symbol: 'btcusdt' });
  await heading('Chart BTCUSDT').toBeVisible();
  await address().toBe('/coinKline/spot?symbol=btcusdt');

  history.go(-2);
  await heading('Settings').toBeVisible();
  await address().toBe('/settings');

  history.go(2);
  await heading('Chart BTCUSDT').toBeVisible();
  history.back();
  await heading('Step 2').toBeVisible();
});

test('a browser that takes long to go back closes no other page', async () => {
  await openPages('/main');
  push('/settings');
  await address().toBe('/settings');
  const goTo = navigation.traverseTo.bind(navigation);
  vi.spyOn(navigation, 'traverseTo').mockImplementationOnce((key) => {
    setTimeout(goTo, 1_500, key);
    return {} as NavigationResult;
  });
  const arrival = new Promise((resolve) => addEventListener('popstate', resolve, { once: true }));
  pop();
  push('/currency');
  await arrival;
  await address().toBe('/currency');
  await heading('Currency').toBeVisible();
});

test('two taps open one page, and its opener gets the value that it is closed with', async () => {
  await openPages('/main');
  session.isSignedIn = true;
  const opened = push('/assetSearch');
  expect(push('/assetSearch')).toBe(opened);
  await page.getByText('Choose').click();
  expect(await opened).toBe('BTC');
  await heading('Tab 0').toBeVisible();

  await userEvent.dblClick(page.getByText('Open settings'));
  await heading('Settings').toBeVisible();
  history.back();
  await heading('Tab 0').toBeVisible();
});

test.each([
  ['opened a page don’t reach it', 'Open settings', 'Settings'],
  ['closed a page don’t reach the one below', 'Choose', 'Tab 0'],
])('taps that quickly follow the one that %s', async (_, name, next) => {
  session.isSignedIn = true;
  await openPages('/main');
  if (name === 'Choose') push('/assetSearch', undefined, { animated: false });
  // The page that the last test went back from may still be leaving.
  await expect.poll(() => page.getByText(name).elements().length).toBe(1);
  const { left, top } = page.getByText(name).element().getBoundingClientRect();
  const place = { clientX: left + 10, clientY: top + 10, bubbles: true };
  const tapped = () => document.elementFromPoint(place.clientX, place.clientY);
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  await userEvent.click(page.getByText(name), { position: { x: 10, y: 10 } });
  await heading(next).toBeVisible();
  for (let taps = 0; taps < 3; taps++) {
    vi.advanceTimersByTime(DOUBLE_TAP_MS - 1);
    expect(tapped()?.closest('[data-page]')).toBeNull();
    tapped()?.dispatchEvent(new PointerEvent('pointerdown', place));
  }
  vi.advanceTimersByTime(DOUBLE_TAP_MS);
  vi.useRealTimers();
  await expect.poll(() => tapped()?.closest('[data-page]')).toBeTruthy();
});

test('the back gesture closes a sheet or a step before it leaves the page', async () => {
  await openPages('/main');
  push('/settings');
  await page.getByText('Open sheet').click();
  await expect.element(page.getByText('A sheet')).toBeVisible();
  expect(mayInterrupt()).toBe(false);

  history.back();
  await expect.element(page.getByText('A sheet')).not.toBeInTheDocument();
  await address().toBe('/settings');
  expect(mayInterrupt()).toBe(true);

  push('/themes');
  await heading('Step 2').toBeVisible();
  history.back();
  await heading('Step 1').toBeVisible();
  await address().toBe('/themes');
  history.back();
  await heading('Settings').toBeVisible();
  await address().toBe('/settings');
});

test('a guest signs in first and then goes on to the page, whose value reaches the first opener', async () => {
  await openPages('/main');
  const givenUp = push('/inviteHome');
  await heading('Sign in').toBeVisible();
  const opened = push('/assetSearch');
  expect(await givenUp).toBeUndefined();
  expect(stackedPages()).toHaveLength(2);
  await address().toBe('/login');
  push('/authRegisterScreen');

  session.isSignedIn = true;
  returnToPageBefore('/login');
  await address().toBe('/assetSearch');
  await page.getByText('Choose').click();
  expect(await opened).toBe('BTC');
  await heading('Tab 0').toBeVisible();
});

test('a guest who turns back from signing in stays where they were', async () => {
  await openPages('/main');
  const opened = push('/kycHome');
  await heading('Sign in').toBeVisible();
  history.back();
  expect(await opened).toBeUndefined();
  await heading('Tab 0').toBeVisible();
});

test('a guest gets where a link leads, also after a reload of the sign-in page', async () => {
  const { close } = await openPages(
    '/dwTransferScreen?fromAccount=spot&toAccount=future&coin=usdt',
  );
  await heading('Sign in').toBeVisible();
  await close();
  await openPages();
  await heading('Sign in').toBeVisible();
  await address().toBe('/login');
  session.isSignedIn = true;
  returnToPageBefore('/login');
  await address().toMatch('/dwTransferScreen?fromAccount=spot');
  expect(topPage()?.args).toMatchObject({ coin: 'USDT', toAccount: 'futures' });
});

test('who has signed in before a reload of the sign-in page is where the address says', async () => {
  const { close } = await openPages('/kycHome');
  await heading('Sign in').toBeVisible();
  await close();
  session.isSignedIn = true;
  await openPages();
  await heading('Identity').toBeVisible();
  await address().toBe('/kycHome');
});

test('a reload brings the pages back, except one whose arguments may not be kept', async () => {
  const { close } = await openPages('/main');
  push('/coinKline/future', { symbol: 'ETHUSDT' });
  push('/settings');
  push('/resetNewPassword', { token: 'secret' });
  await address().toBe('/resetNewPassword');
  expect(JSON.stringify(history.state)).not.toContain('secret');

  await close();
  await openPages();
  await heading('Settings').toBeVisible();
  await address().toBe('/settings');
  history.back();
  await heading('Chart ETHUSDT').toBeVisible();
});

test.for([
  ['/settings', 'Settings', 1],
  ['/coinKline/spot?symbol=solusdt', 'Chart SOLUSDT', 1],
  ['/kycHome', 'Sign in', 1],
  ['/main/3/0', 'Tab 3', 0],
  ['/resetNewPassword', 'Tab 0', 0],
  ['/scanLogin?qrcodeId=x', 'Tab 0', 0],
  ['/buyCryptoPayScreen?url=x', 'Tab 0', 0],
  ['/coinKline/spot?symbol=Call%20us%20now', 'Chart', 1],
  ['/assetTradeSummaryScreen?type=nonsense', 'Sign in', 1],
  ['/nowhere', '页面不存在', 1],
  ['/app/coinmap_details?ada_usdt', 'Chart ADAUSDT', 1],
] as const)('the address %s opens "%s"', async ([path, title, pagesBelow]) => {
  await openPages(path);
  await heading(title).toBeVisible();
  expect(stackedPages().length - 1).toBe(pagesBelow);
});

test('going to a tab leaves all other pages and keeps what the tabs hold', async () => {
  await openPages('/main');
  await page.getByText('Count 0').click();
  push('/settings');
  push('/themes');
  await address().toBe('/themes');

  go('/main/2/1');
  await heading('Tab 2').toBeVisible();
  await expect.element(page.getByText('Count 1')).toBeVisible();
  await address().toBe('/main/2/1');

  history.back();
  await expect.poll(() => askBeforeLeaving.mock.calls.length).toBe(1);
  await heading('Tab 2').toBeVisible();
});

test('a page is returned to where it lies, and opened where it does not', async () => {
  await openPages('/main');
  popUntilOrPush('/currency');
  push('/settings');
  push('/themes');
  popUntilOrPush('/currency');
  await heading('Currency').toBeVisible();
  expect(stackedPages()).toHaveLength(2);
  await address().toBe('/currency');
});

test('a page that ends its work late closes itself, not the page that lies over it', async () => {
  await openPages('/main');
  session.isSignedIn = true;
  const opened = push('/assetSearch');
  const search = topPage();
  push('/themes');
  await address().toBe('/themes');
  closePage(search?.key ?? '', 'late');
  expect(await opened).toBe('late');
  await heading('Step 2').toBeVisible();
  // The browser goes back and forth for it, in its own time.
  await expect.poll(() => history.state.pages.length).toBe(2);
  await address().toBe('/themes');
  history.back();
  await heading('Step 1').toBeVisible();
  history.back();
  await heading('Tab 0').toBeVisible();
});

test('a screen that fails can be tried again and does no harm to the page below', async () => {
  const lost = new TypeError('Failed to fetch');
  const load = vi.fn().mockRejectedValueOnce(lost).mockRejectedValueOnce(lost);
  load.mockResolvedValue(() => <h1>About</h1>);
  installScreens({ '/personalAbout': load });
  await openPages('/main');
  push('/personalAbout');
  const retry = page.getByRole('button', { name: '重试' });
  await retry.click();
  // Some browsers never ask anew for what was lost.
  await expect.element(page.getByRole('button', { name: '重新加载' })).toBeVisible();
  await retry.click();
  await heading('About').toBeVisible();
});

test('the page on top has the focus, and gives it back where it was', async () => {
  await openPages('/main');
  const opener = page.getByText('Open settings');
  await opener.click();
  await heading('Settings').toBeVisible();
  await userEvent.tab();
  await expect.element(page.getByText('Open sheet')).toHaveFocus();
  history.back();
  await expect.element(opener).toHaveFocus();
});

test('a page has the name of its heading, and whoever can’t see it hears that it has opened', async () => {
  await openPages('/main');
  const named = (name: string) => expect.element(page.getByRole('group', { name, exact: true }));
  await named('Tab 0').toBeVisible();
  await expect.poll(() => document.title).toBe('Tab 0 · Tembix');
  push('/settings');
  await named('Settings').toHaveFocus();
  await expect.poll(() => document.title).toBe('Settings · Tembix');
  history.back();
  await expect.poll(() => document.title).toBe('Tab 0 · Tembix');
  installScreens({ '/themes': async () => TwoLinesScreen });
  push('/themes');
  await named('Orders Spot').toHaveFocus();
});

test('a pressed button that is switched off or goes leaves the focus where it was', async () => {
  installScreens({ '/currency': async () => OrderScreen });
  onTestFinished(keepFocus());
  await openPages('/currency');
  const pressed = (name: string) => page.getByRole('button', { name });
  const list = page.getByRole('main');
  await expect.element(pressed('Send')).toBeVisible();
  (pressed('Send').element() as HTMLElement).focus();
  await userEvent.keyboard('{Enter}');
  await expect.element(list).toHaveFocus();
  await expect.element(pressed('Send')).toHaveFocus();
  (pressed('Cancel').element() as HTMLElement).focus();
  await userEvent.keyboard('{Enter}');
  await expect.element(list).toHaveFocus();
});

test('whatever holds the page for long, the focus is there again afterwards', async () => {
  vi.useFakeTimers({ toFake: ['Date'] });
  onTestFinished(() => void vi.useRealTimers());
  installScreens({ '/currency': async () => OrderScreen });
  onTestFinished(keepFocus());
  await openPages('/currency');
  await render(<OverlayHost />);
  const cancel = page.getByRole('button', { name: 'Cancel' });
  await expect.element(cancel).toBeVisible();
  (cancel.element() as HTMLElement).focus();
  const free = showLoading();
  (cancel.element() as HTMLElement).click();
  await expect.poll(() => document.activeElement?.tagName).toBe('DIALOG');
  for (let second = 0; second < 10; second++) {
    vi.setSystemTime(Date.now() + 1000);
    await new Promise((resolve) => setTimeout(resolve, 150));
  }
  free();
  await expect.element(page.getByRole('main')).toHaveFocus();
});

test('a pressed button whose tab is left leaves the focus to what is still there', async () => {
  onTestFinished(keepFocus());
  installScreens({ '/currency': async () => TabsScreen });
  await openPages('/currency');
  const button = page.getByRole('button', { name: 'To the other tab' });
  await expect.element(button).toBeVisible();
  (button.element() as HTMLElement).focus();
  await userEvent.keyboard('{Enter}');
  await expect.element(page.getByRole('main')).toHaveFocus();
});
