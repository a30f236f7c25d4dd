/*
 * Exercises the page stack as a user meets it: opening and closing pages, browser history, sign-in
 * detours, reloads, links, failed loading and keyboard focus. Small screens stand for the real
 * ones, each built to show one kind of state, such as a counter, an open sheet or a wizard step.
 * `beforeEach` resets the shared session and mocks and installs these screens; a test may then
 * replace single ones before it opens its pages. Most checks poll, because the browser changes its
 * history and address asynchronously.
 */
import { useEffect, useState } from 'react';
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { showLoading } from '@/ui-kit/LoadingOverlay/showLoading';
import { DOUBLE_TAP_MS } from '@/ui-kit/overlays/blockDoubleTap';
import { OverlayHost } from '@/ui-kit/overlays/OverlayHost';
import { useBackHandler } from '@/ui-kit/overlays/useBackHandler';
import { useOverlayBackHandler } from '@/ui-kit/overlays/useOverlayBackHandler';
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
  useAppExitPrompt,
  usePage,
} from '.';
import { canShowPrompt } from './promptQueue';
import { stackedPages, topPage } from './stack/pageStack';
import { openPages } from './testing/openPages';
import { restoreLostFocus } from './view/restoreLostFocus';

/**
 * Read anew on each `isSignedIn()` call, so a test can sign the user in midway by changing the
 * field, without providing the function again.
 */
const session = { isSignedIn: false };
/**
 * Gets true when the effects of the main page start and false when they are cleaned up, so its
 * last call tells whether they are running.
 */
const onEffectsChange = vi.fn();
const showExitPrompt = vi.fn();

function MainScreen({ pageIndex }: { pageIndex: number }) {
  const [count, setCount] = useState(0);
  useAppExitPrompt(showExitPrompt);
  useEffect(() => {
    onEffectsChange(true);
    return () => onEffectsChange(false);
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

/**
 * The sheet is a plain paragraph without an overlay component. Its link to back gestures and to
 * `canShowPrompt()` comes from `useOverlayBackHandler` alone.
 */
function SettingsScreen() {
  const [isSheetOpen, setSheetOpen] = useState(false);
  useOverlayBackHandler(isSheetOpen, () => setSheetOpen(false));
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

/**
 * Starts at step 2, so that exactly one back press is taken by the handler. At step 1 the handler
 * is inactive, and the next press closes the page.
 */
function WizardScreen() {
  const [step, setStep] = useState(2);
  useBackHandler(step > 1, () => setStep(step - 1));
  return <h1>Step {step}</h1>;
}

/**
 * The button's nearest focusable ancestor is the very element that gets hidden with it, so lost
 * focus has to move further up, to the page frame.
 */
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

/**
 * The two lines have no space between them in the markup: joined as plain text they would read
 * "OrdersSpot".
 */
const TwoLinesScreen = () => (
  <h1>
    <div>Orders</div>
    <div>Spot</div>
  </h1>
);

/**
 * Steps: 0 is ready, 1 disables Send for 300 ms, 2 enables it again, and 3 removes Cancel.
 * Together they cover a button that loses the focus for a while and one that loses it for good.
 */
function OrderScreen() {
  const [step, setStep] = useState(0);
  useEffect(() => {
    // `timer` is false unless the step is 1, and the cleanup turns that into undefined, which
    // `clearTimeout` ignores. Pressing Cancel during step 1 clears the timer, so step 3 isn't
    // overwritten by 2.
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
  onEffectsChange.mockClear();
  showExitPrompt.mockClear();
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
const currentUrl = () => expect.poll(() => location.pathname + location.search);

test('keeps the state and scroll position of a covered page, but stops its effects', async () => {
  await openPages('/main');
  await page.getByText('Count 0').click();
  const list = page.getByTestId('main-list').element();
  list.scrollTop = 20;

  push('/currency');
  await heading('Currency').toBeVisible();
  await expect.poll(() => onEffectsChange.mock.lastCall).toEqual([false]);

  history.back();
  await expect.poll(() => onEffectsChange.mock.lastCall).toEqual([true]);
  await expect.element(page.getByText('Count 1')).toBeVisible();
  expect(list.scrollTop).toBe(20);
});

test('follows the browser back and forward through the pages', async () => {
  await openPages('/main');
  push('/settings');
  push('/themes');
  // The symbol is capitalised for the screen, while the address keeps the spelling that was passed
  // in.
  push('/coinKline/spot', { symbol: 'btcusdt' });
  await heading('Chart BTCUSDT').toBeVisible();
  await currentUrl().toBe('/coinKline/spot?symbol=btcusdt');

  // Moves over two history entries at once, from the chart past the wizard to the settings, so the
  // stack can't assume that each browser move closes one page.
  history.go(-2);
  await heading('Settings').toBeVisible();
  await currentUrl().toBe('/settings');

  history.go(2);
  await heading('Chart BTCUSDT').toBeVisible();
  history.back();
  await heading('Step 2').toBeVisible();
});

test('closes no other page when the browser takes long to go back', async () => {
  await openPages('/main');
  push('/settings');
  await currentUrl().toBe('/settings');
  // Keeps the real method before the spy replaces it. It is bound because a browser method fails
  // when it is called without its object.
  const goTo = navigation.traverseTo.bind(navigation);
  // Delays only the first traversal, by 1.5 seconds; later ones run normally.
  vi.spyOn(navigation, 'traverseTo').mockImplementationOnce((key) => {
    setTimeout(goTo, 1_500, key);
    return {} as NavigationResult;
  });
  // Has to listen before `pop()`, and resolves on the late arrival of the browser. The new page is
  // pushed before that, and must survive it.
  const arrival = new Promise((resolve) => addEventListener('popstate', resolve, { once: true }));
  pop();
  push('/currency');
  await arrival;
  await currentUrl().toBe('/currency');
  await heading('Currency').toBeVisible();
});

test('opens one page for two taps, and returns the value that it is closed with', async () => {
  await openPages('/main');
  session.isSignedIn = true;
  const opened = push('/assetSearch');
  // The same promise, not just an equal result: the second call has joined the first instead of
  // opening another page.
  expect(push('/assetSearch')).toBe(opened);
  await page.getByText('Choose').click();
  expect(await opened).toBe('BTC');
  await heading('Tab 0').toBeVisible();

  await userEvent.dblClick(page.getByText('Open settings'));
  await heading('Settings').toBeVisible();
  // One step back is enough to reach the main page, so the double click has opened the settings
  // only once.
  history.back();
  await heading('Tab 0').toBeVisible();
});

test.each([
  ['has opened a page', 'Open settings', 'Settings'],
  ['has closed a page', 'Choose', 'Tab 0'],
])('ignores further quick taps after the tap that %s', async (_, name, next) => {
  session.isSignedIn = true;
  await openPages('/main');
  // Opened without animation, because the position of its button is measured right after this and
  // must not be that of a moving page.
  if (name === 'Choose') push('/assetSearch', undefined, { animated: false });
  // The page that the previous test has closed may still be moving out.
  await expect.poll(() => page.getByText(name).elements().length).toBe(1);
  const { left, top } = page.getByText(name).element().getBoundingClientRect();
  const place = { clientX: left + 10, clientY: top + 10, bubbles: true };
  // Looks up what a finger would hit at that point now. The element tapped first may be covered or
  // gone by then.
  const elementAtTap = () => document.elementFromPoint(place.clientX, place.clientY);
  // Fakes only timeouts, so that the end of the block depends on the calls below and not on how
  // fast the test runs.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  await userEvent.click(page.getByText(name), { position: { x: 10, y: 10 } });
  await heading(next).toBeVisible();
  // Each tap comes 1 ms before the block would end and starts it anew. After three rounds more
  // than one full period has passed, and the point still isn't inside a page.
  for (let taps = 0; taps < 3; taps++) {
    vi.advanceTimersByTime(DOUBLE_TAP_MS - 1);
    expect(elementAtTap()?.closest('[data-page]')).toBeNull();
    elementAtTap()?.dispatchEvent(new PointerEvent('pointerdown', place));
  }
  // A full period without a tap lets the block end.
  vi.advanceTimersByTime(DOUBLE_TAP_MS);
  vi.useRealTimers();
  await expect.poll(() => elementAtTap()?.closest('[data-page]')).toBeTruthy();
});

test('closes a sheet, or goes back one step, before a back gesture leaves the page', async () => {
  await openPages('/main');
  push('/settings');
  await page.getByText('Open sheet').click();
  await expect.element(page.getByText('A sheet')).toBeVisible();
  expect(canShowPrompt()).toBe(false);

  history.back();
  await expect.element(page.getByText('A sheet')).not.toBeInTheDocument();
  // The address is unchanged, as the gesture was used up by the sheet.
  await currentUrl().toBe('/settings');
  expect(canShowPrompt()).toBe(true);

  push('/themes');
  await heading('Step 2').toBeVisible();
  history.back();
  await heading('Step 1').toBeVisible();
  await currentUrl().toBe('/themes');
  history.back();
  await heading('Settings').toBeVisible();
  await currentUrl().toBe('/settings');
});

test('opens the requested page after the user has signed in, and returns its value to the code that opened it', async () => {
  await openPages('/main');
  const abandoned = push('/inviteHome');
  await heading('Sign in').toBeVisible();
  // A second request during sign-in takes the place of the first. The abandoned one resolves with
  // undefined, and the stack still holds two pages: main and sign-in.
  const opened = push('/assetSearch');
  expect(await abandoned).toBeUndefined();
  expect(stackedPages()).toHaveLength(2);
  await currentUrl().toBe('/login');
  // Puts a further page on top of the sign-in page, so that `returnToPageBefore` has to close more
  // than the top one.
  push('/authRegisterScreen');

  session.isSignedIn = true;
  returnToPageBefore('/login');
  await currentUrl().toBe('/assetSearch');
  await page.getByText('Choose').click();
  expect(await opened).toBe('BTC');
  await heading('Tab 0').toBeVisible();
});

test("returns to the previous page if the user doesn't sign in", async () => {
  await openPages('/main');
  const opened = push('/kycHome');
  await heading('Sign in').toBeVisible();
  history.back();
  expect(await opened).toBeUndefined();
  await heading('Tab 0').toBeVisible();
});

test('opens the page of a link after the user has signed in, even if the sign-in page was reloaded', async () => {
  const { close } = await openPages(
    '/dwTransferScreen?fromAccount=spot&toAccount=future&coin=usdt',
  );
  // The requested page lives on only in what the browser has kept: the pages are closed and then
  // opened without a path, as on a reload.
  await heading('Sign in').toBeVisible();
  await close();
  await openPages();
  await heading('Sign in').toBeVisible();
  await currentUrl().toBe('/login');
  session.isSignedIn = true;
  returnToPageBefore('/login');
  await currentUrl().toMatch('/dwTransferScreen?fromAccount=spot');
  // The arguments are normalised when the link is read: `usdt` becomes `USDT`, and `future`
  // becomes `futures`.
  expect(topPage()?.args).toMatchObject({ coin: 'USDT', toAccount: 'futures' });
});

test('opens the requested page if the user has signed in before the sign-in page is reloaded', async () => {
  const { close } = await openPages('/kycHome');
  await heading('Sign in').toBeVisible();
  await close();
  // Changed between closing and reopening, so sign-in is already done when the pages are restored,
  // and nothing calls `returnToPageBefore`.
  session.isSignedIn = true;
  await openPages();
  await heading('Identity').toBeVisible();
  await currentUrl().toBe('/kycHome');
});

test('restores the pages after a reload, except one with secret arguments', async () => {
  const { close } = await openPages('/main');
  push('/coinKline/future', { symbol: 'ETHUSDT' });
  push('/settings');
  push('/resetNewPassword', { token: 'secret' });
  await currentUrl().toBe('/resetNewPassword');
  // The browser keeps `history.state` across reloads, so a secret must not get into it. The price
  // is that this page can't be restored, and the settings below it appear instead.
  expect(JSON.stringify(history.state)).not.toContain('secret');

  await close();
  await openPages();
  await heading('Settings').toBeVisible();
  await currentUrl().toBe('/settings');
  history.back();
  await heading('Chart ETHUSDT').toBeVisible();
});

// Columns: the link, the heading that appears, and the number of pages below it. A page opened by
// a link gets the main page below it, hence 1. A tab link, or one that isn't followed and ends on
// the main page, gives 0.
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
] as const)('opens the URL %s as "%s"', async ([path, title, pagesBelow]) => {
  await openPages(path);
  await heading(title).toBeVisible();
  expect(stackedPages().length - 1).toBe(pagesBelow);
});

test('closes all other pages when it switches to a tab, and keeps the state of the main page', async () => {
  await openPages('/main');
  await page.getByText('Count 0').click();
  push('/settings');
  push('/themes');
  await currentUrl().toBe('/themes');

  go('/main/2/1');
  await heading('Tab 2').toBeVisible();
  // The count survives while the heading changes from Tab 0 to Tab 2: the same main screen has
  // received a new `pageIndex` instead of being mounted again.
  await expect.element(page.getByText('Count 1')).toBeVisible();
  await currentUrl().toBe('/main/2/1');

  history.back();
  // With nothing left to close, `pressBack` calls the exit prompt and the page stays. A second
  // press within `SECOND_PRESS_MS` would have the outcome `leave`.
  await expect.poll(() => showExitPrompt.mock.calls.length).toBe(1);
  await heading('Tab 2').toBeVisible();
});

test('goes back to a page that is already open, and opens it otherwise', async () => {
  await openPages('/main');
  popUntilOrPush('/currency');
  push('/settings');
  push('/themes');
  // Currency was pushed by the first call, as it wasn't open. Now it lies below the settings and
  // the wizard, so four pages shrink to two and no second currency page is added.
  popUntilOrPush('/currency');
  await heading('Currency').toBeVisible();
  expect(stackedPages()).toHaveLength(2);
  await currentUrl().toBe('/currency');
});

test('closes a covered page that finishes late, not the page above it', async () => {
  await openPages('/main');
  session.isSignedIn = true;
  const opened = push('/assetSearch');
  // Remembered while the page is on top, since its key is what identifies it once another page
  // covers it.
  const search = topPage();
  push('/themes');
  await currentUrl().toBe('/themes');
  closePage(search?.key ?? '', 'late');
  expect(await opened).toBe('late');
  await heading('Step 2').toBeVisible();
  // The browser goes back and forward for this, asynchronously.
  await expect.poll(() => history.state.pages.length).toBe(2);
  await currentUrl().toBe('/themes');
  // The first gesture only takes the wizard from step 2 to step 1. The second leaves it and lands
  // on the main page, as the closed search page is gone from the history too.
  history.back();
  await heading('Step 1').toBeVisible();
  history.back();
  await heading('Tab 0').toBeVisible();
});

test("offers to try again, and then to reload the app, if a screen can't be loaded", async () => {
  const networkError = new TypeError('Failed to fetch');
  // Fails on the first load and on the first retry, then succeeds. The button for reloading the
  // app is expected after the second failure, while retrying must still work.
  const load = vi.fn().mockRejectedValueOnce(networkError).mockRejectedValueOnce(networkError);
  load.mockResolvedValue(() => <h1>About</h1>);
  installScreens({ '/personalAbout': load });
  await openPages('/main');
  push('/personalAbout');
  const retry = page.getByRole('button', { name: '重试' });
  await retry.click();
  // Some browsers never load a script again after it has failed.
  await expect.element(page.getByRole('button', { name: '重新加载' })).toBeVisible();
  await retry.click();
  await heading('About').toBeVisible();
});

test('moves the focus to the new page, and back to the same element when the page closes', async () => {
  await openPages('/main');
  const opener = page.getByText('Open settings');
  await opener.click();
  await heading('Settings').toBeVisible();
  // Tab reaches the first button of the settings only if the focus has already moved into the new
  // page.
  await userEvent.tab();
  await expect.element(page.getByText('Open sheet')).toHaveFocus();
  history.back();
  await expect.element(opener).toHaveFocus();
});

test('names a page after its heading, and focuses it so that screen readers announce it', async () => {
  await openPages('/main');
  const pageNamed = (name: string) =>
    expect.element(page.getByRole('group', { name, exact: true }));
  await pageNamed('Tab 0').toBeVisible();
  await expect.poll(() => document.title).toBe('Tab 0 · Tembix');
  push('/settings');
  await pageNamed('Settings').toHaveFocus();
  await expect.poll(() => document.title).toBe('Settings · Tembix');
  history.back();
  await expect.poll(() => document.title).toBe('Tab 0 · Tembix');
  installScreens({ '/themes': async () => TwoLinesScreen });
  push('/themes');
  // The two heading lines are joined with a space for the name of the page.
  await pageNamed('Orders Spot').toHaveFocus();
});

test('keeps the focus on the page while a pressed button is disabled, and after it is removed', async () => {
  installScreens({ '/currency': async () => OrderScreen });
  // Starts restoring the focus and hands the function that stops it to the end of the test, so it
  // doesn't act on later tests.
  onTestFinished(restoreLostFocus());
  await openPages('/currency');
  const button = (name: string) => page.getByRole('button', { name });
  const list = page.getByRole('main');
  await expect.element(button('Send')).toBeVisible();
  (button('Send').element() as HTMLElement).focus();
  await userEvent.keyboard('{Enter}');
  // While Send is disabled for 300 ms, the page holds the focus. The next check expects it back on
  // Send, as the user hasn't moved it in between.
  await expect.element(list).toHaveFocus();
  await expect.element(button('Send')).toHaveFocus();
  (button('Cancel').element() as HTMLElement).focus();
  await userEvent.keyboard('{Enter}');
  // Cancel has been removed for good, so here the focus stays on the page.
  await expect.element(list).toHaveFocus();
});

test('returns the focus to the page after a long loading overlay', async () => {
  // Fakes only the date. Real timeouts still run, so each round of the loop below moves the clock
  // by a second but takes about 150 ms.
  vi.useFakeTimers({ toFake: ['Date'] });
  onTestFinished(() => void vi.useRealTimers());
  installScreens({ '/currency': async () => OrderScreen });
  onTestFinished(restoreLostFocus());
  await openPages('/currency');
  await render(<OverlayHost />);
  const cancel = page.getByRole('button', { name: 'Cancel' });
  await expect.element(cancel).toBeVisible();
  (cancel.element() as HTMLElement).focus();
  const hideLoading = showLoading();
  // Removes the button while the overlay is open. When the overlay closes, the element that had
  // the focus before it no longer exists, and the page has to take over.
  (cancel.element() as HTMLElement).click();
  await expect.poll(() => document.activeElement?.tagName).toBe('DIALOG');
  for (let second = 0; second < 10; second++) {
    vi.setSystemTime(Date.now() + 1000);
    await new Promise((resolve) => setTimeout(resolve, 150));
  }
  hideLoading();
  await expect.element(page.getByRole('main')).toHaveFocus();
});

test('moves the focus to the page when the pressed button is on a tab that gets hidden', async () => {
  onTestFinished(restoreLostFocus());
  installScreens({ '/currency': async () => TabsScreen });
  await openPages('/currency');
  const button = page.getByRole('button', { name: 'To the other tab' });
  await expect.element(button).toBeVisible();
  (button.element() as HTMLElement).focus();
  // Pressed by keyboard with the focus on the button, which then disappears together with its
  // surrounding tab.
  await userEvent.keyboard('{Enter}');
  await expect.element(page.getByRole('main')).toHaveFocus();
});
