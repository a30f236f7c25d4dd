/*
 * Checks how sheets and prompts share the screen with the page stack. A sheet belongs to the page
 * it was opened on, so it disappears and returns with that page, and a back gesture closes it
 * first. Unrequested prompts wait in one queue, behind the user's own sheets, typing and awaited
 * messages. The tests drive this through `history.back()` and the promises that resolve when a
 * sheet closes. Each test starts from a freshly opened main page.
 */
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { openedOverlays } from '@/ui-kit/overlays/openOverlay';
import { openSheet } from '@/ui-kit/Sheet/openSheet';
import {
  checkFuturesAccountOpen,
  go,
  installScreens,
  provideToNavigation,
  push,
  queuePrompt,
  showBeforePrompts,
  topPageBelowLock,
  updatePageLocation,
} from '.';
import { canShowPrompt } from './promptQueue';
import { openPages } from './testing/openPages';

/**
 * Returns the promise that resolves when the sheet closes. The text field holds state that can be
 * compared later, and the button opens a page that covers the sheet.
 */
const openFees = () =>
  openSheet({
    title: 'Fees',
    content: () => (
      <>
        <input aria-label="Search" />
        <button type="button" onClick={() => push('/currency')}>
          Read more
        </button>
      </>
    ),
  });

const sheet = (name: string) => expect.element(page.getByRole('dialog', { name }));
const heading = (name: string) => expect.element(page.getByRole('heading', { name, exact: true }));

beforeEach(async () => {
  installScreens({
    '/main/:pageIndex/:timestamp': async () => () => <h1>Main</h1>,
    '/settings': async () => () => <h1>Settings</h1>,
    '/currency': async () => () => <h1>Currency</h1>,
  });
  await openPages('/main');
});

test('hides a sheet with its page, shows it unchanged later, and closes it before the page on a back gesture', async () => {
  push('/settings');
  const closed = openFees();
  const search = page.getByRole('textbox', { name: 'Search' });
  await search.fill('spot');
  await page.getByText('Read more').click();
  await heading('Currency').toBeVisible();
  await sheet('Fees').not.toBeInTheDocument();

  history.back();
  await sheet('Fees').toBeVisible();
  await expect.element(search).toHaveValue('spot');
  history.back();
  expect(await closed).toBeUndefined();
  await expect.poll(() => location.pathname).toBe('/settings');
  await heading('Settings').toBeVisible();
});

test('closes a sheet together with its page', async () => {
  push('/settings');
  const closed = openFees();
  await sheet('Fees').toBeVisible();
  go('/main');
  expect(await closed).toBeUndefined();
  await sheet('Fees').not.toBeInTheDocument();
});

test('shows unrequested prompts one by one, after the user has closed their own sheet', async () => {
  const order: string[] = [];
  // Records the name when the queue calls the function, not when the prompt is queued, so `order`
  // shows what has really been opened.
  const prompt = (name: string) => () => {
    order.push(name);
    return openSheet({ title: name, content: () => null });
  };
  const openedByUser = openFees();
  await sheet('Fees').toBeVisible();
  const [update, news] = [queuePrompt(prompt('Update')), queuePrompt(prompt('News'))];
  const failed = queuePrompt(() => Promise.reject(new Error('no picture')));
  const last = queuePrompt(prompt('Gift'));
  // Marks the rejection as handled now. The assertion on `failed` comes several steps later, and
  // until then the rejection could be reported as unhandled.
  failed.catch(() => {});
  expect(order).toEqual([]);

  history.back();
  await openedByUser;
  await sheet('Update').toBeVisible();
  expect(order).toEqual(['Update']);
  history.back();
  await update;
  await sheet('News').toBeVisible();
  history.back();
  await news;
  // The rejection reaches the caller, but the queue goes on: `queuePrompt` stores a caught copy of
  // the promise as `lastPrompt`, so Gift still gets its turn.
  await expect(failed).rejects.toThrow('no picture');
  await sheet('Gift').toBeVisible();
  history.back();
  await last;
  await vi.waitFor(() => expect(canShowPrompt()).toBe(true));
});

test('opens no prompt while the user is typing, and then shows the awaited message before all others', async () => {
  const field = document.createElement('input');
  document.body.append(field);
  onTestFinished(() => field.remove());
  let isShown = false;
  // `promptQueue` notes the time stamp of each input event, so every call restarts the typing
  // pause of 1000 ms.
  const type = () => field.dispatchEvent(new InputEvent('input', { bubbles: true }));
  type();
  const awaited = showBeforePrompts(() => openSheet({ title: 'Refused', content: () => null }));
  // Queued while the message is pending. `showBeforePrompts` has already put the message into
  // `lastPrompt`, so this one waits until the message is closed, even though it opens no sheet
  // itself.
  const next = queuePrompt(async () => {
    isShown = true;
  });
  // Four rounds of 400 ms make 1600 ms, longer than the pause of 1000 ms. Without the input in
  // each round, the message would open before the loop ends.
  for (let keys = 0; keys < 4; keys++) {
    await new Promise((resolve) => setTimeout(resolve, 400));
    expect(openedOverlays.getState().filter(({ open }) => open)).toEqual([]);
    type();
  }
  await sheet('Refused').toBeVisible();
  expect(isShown).toBe(false);
  history.back();
  await awaited;
  await next;
  expect(isShown).toBe(true);
});

test.each<[string, () => void, number]>([
  ['stays on the page', () => {}, 1],
  ['opens another page', () => void push('/settings'), 0],
  [
    'switches to another tab',
    () => updatePageLocation(topPageBelowLock()?.key ?? '', '/main/4/0'),
    0,
  ],
])(
  'offers a futures account only if the user is still on the page: the user %s after the tap',
  async (_, act, times) => {
    const offerFuturesAccount = vi.fn(async () => {});
    provideToNavigation({
      isSignedIn: () => true,
      hasFuturesAccount: () => false,
      offerFuturesAccount,
    });
    checkFuturesAccountOpen();
    act();
    // That something is not called can only be checked after a fixed wait, so all three cases use
    // the same one.
    await new Promise((resolve) => setTimeout(resolve, 600));
    expect(offerFuturesAccount).toHaveBeenCalledTimes(times);
  },
);
