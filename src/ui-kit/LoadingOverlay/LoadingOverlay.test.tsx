import type { MouseEvent } from 'react';
import { afterEach, describe, expect, onTestFinished, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { Dialog } from '../Dialog/Dialog';
import { useBusy } from '../hooks/useBusy';
import { NavigationBar } from '../NavigationBar/NavigationBar';
import { appBackLayer, BackLayer } from '../overlays/BackLayer';
import { DOUBLE_TAP_MS } from '../overlays/blockDoubleTap';
import { OverlayHost } from '../overlays/OverlayHost';
import { frontLayers, openOverlay } from '../overlays/openOverlay';
import '../styles.css';
import { createStillHereCheck } from '../overlays/createStillHereCheck';
import { centrePointOf, drag } from '../testing/drag';
import { blockPageWhile, UserLeftError } from './blockPageWhile';
import { cancelPageBlocks, endPageBlock, LATE_AFTER_MS, pageBlocks } from './pageBlocks';
import { prepareLateRequestNotice } from './prepareLateRequestNotice';
import { showLoading } from './showLoading';

// If a test fails while the page is blocked, its retry and all later tests would fail as well.
afterEach(() => pageBlocks.getState().forEach(endPageBlock));

/** Stops the clock, so that the time limits don't depend on the speed of the browser. */
function stopClock() {
  vi.useFakeTimers({ toFake: ['Date'] });
  onTestFinished(() => void vi.useRealTimers());
}

/** Simulates an open page. Returns its layer, which receives the back gesture within the page. */
function openPage() {
  const layer = new BackLayer();
  const { page: previousPage, visible } = frontLayers.getState();
  frontLayers.setState({ page: layer, visible: layer });
  onTestFinished(() => frontLayers.setState({ page: previousPage, visible }));
  return layer;
}

function NextButton({ onClick }: { readonly onClick: () => Promise<unknown> }) {
  const { isBusy, run } = useBusy();
  return (
    <button type="button" aria-busy={isBusy} onClick={() => run(onClick)}>
      Next
    </button>
  );
}

test('ignores touches, keys and the back gesture while the page is blocked', async () => {
  stopClock();
  const onClick = vi.fn();
  await render(
    <>
      <button type="button" onClick={onClick}>
        Pay
      </button>
      <OverlayHost />
    </>,
  );
  const pay = page.getByRole('button', { includeHidden: true }).element();
  const [unblockFirst, unblockSecond] = [showLoading(), showLoading()];
  await expect.poll(() => document.querySelector('dialog[open]')).not.toBeNull();
  // The second call must not end the other block.
  unblockFirst();
  unblockFirst();
  await drag([centrePointOf(pay)]);
  await userEvent.keyboard('{Escape}{Escape}{Tab}{Enter}');
  expect(appBackLayer.pressBack()).toBe(true);
  expect(onClick).not.toHaveBeenCalled();

  unblockSecond();
  await expect.poll(() => document.querySelector('dialog')).toBeNull();
  await drag([centrePointOf(pay)]);
  expect(onClick).toHaveBeenCalledOnce();
});

describe('blocked page', () => {
  const cover = () => document.querySelector('dialog[open].loading-overlay');
  const openSheet = (options = {}) =>
    openOverlay<void>(
      ({ close, ...control }) => (
        <Dialog {...control} label="Codes">
          <button type="button" onClick={() => close()}>
            Send
          </button>
        </Dialog>
      ),
      options,
    );

  test('lets the user operate a sheet that opens later, and keeps the typed text unchanged', async () => {
    await render(
      <>
        <input aria-label="Amount" defaultValue="5000" />
        <OverlayHost />
      </>,
    );
    await page.getByLabelText('Amount').click();
    const unblock = showLoading();
    await expect.poll(cover).not.toBeNull();
    await userEvent.keyboard('1');
    const sheet = openSheet();
    await expect.poll(cover).toBeNull();
    await page.getByRole('button', { name: 'Send' }).click();
    await sheet;
    await expect.poll(cover).not.toBeNull();
    unblock();
    await expect.poll(cover).toBeNull();
    await expect.element(page.getByLabelText('Amount')).toHaveValue('5000');
  });

  test.each([
    ['stays blocked if the user can leave it', { isFirst: false, mayRepeat: false }, true],
    ["is unblocked if the user can't leave it", { isFirst: true, mayRepeat: false }, false],
    ['is unblocked if the request may be repeated', { isFirst: false, mayRepeat: true }, false],
  ])('while a response is late, %s', async (_, { isFirst, mayRepeat }, staysBlocked) => {
    frontLayers.setState({ isFirst });
    onTestFinished(() => frontLayers.setState({ isFirst: false }));
    stopClock();
    await render(<OverlayHost />);
    const unblock = showLoading();
    const reportLate = prepareLateRequestNotice({ mayRepeat });
    vi.setSystemTime(Date.now() + LATE_AFTER_MS);
    expect(reportLate('Checking: Transfer')).toBe(staysBlocked);
    if (staysBlocked) {
      await expect.element(page.getByText('Checking: Transfer')).toBeVisible();
      unblock();
    }
    await expect.poll(cover).toBeNull();
  });

  test('lets the user go back after three seconds, which cancels what they have started', async () => {
    stopClock();
    openPage();
    await render(<OverlayHost />);
    const isStillHere = createStillHereCheck();
    const response = blockPageWhile(new Promise(() => {}));
    const unblock = showLoading();
    await expect.poll(cover).not.toBeNull();
    expect(appBackLayer.pressBack()).toBe(true);
    expect(isStillHere()).toBe(true);

    vi.setSystemTime(Date.now() + LATE_AFTER_MS);
    // The gesture now reaches the page.
    expect(appBackLayer.pressBack()).toBe(false);
    await expect.poll(cover).toBeNull();
    expect(isStillHere()).toBe(false);
    await expect(response).rejects.toBeInstanceOf(UserLeftError);
    unblock();
  });

  test("lets the user leave with the page's own back arrow, or with a button on the overlay", async () => {
    const goBack = vi.spyOn(history, 'back').mockImplementation(() => {});
    onTestFinished(() => goBack.mockRestore());
    const leave = vi.fn();
    openPage();
    await render(
      <>
        <NavigationBar title="Transfer" onBack={leave} />
        <OverlayHost />
      </>,
    );
    const arrow = page.getByTestId('kpNavigationBar_iconButton').element();
    const blockPage = async () => {
      const isStillHere = createStillHereCheck();
      showLoading();
      await expect.poll(cover).not.toBeNull();
      await drag([centrePointOf(arrow)]);
      expect(leave).not.toHaveBeenCalled();
      return isStillHere;
    };
    vi.useFakeTimers({ toFake: ['Date', 'setTimeout', 'clearTimeout'] });
    onTestFinished(() => void vi.useRealTimers());
    const isStillHere = await blockPage();
    vi.advanceTimersByTime(LATE_AFTER_MS);
    await drag([centrePointOf(arrow)]);
    expect(leave).toHaveBeenCalledOnce();
    expect(isStillHere()).toBe(false);
    await expect.poll(cover).toBeNull();

    leave.mockClear();
    await blockPage();
    vi.advanceTimersByTime(LATE_AFTER_MS);
    await page.getByRole('dialog').getByRole('button', { name: '返回' }).click();
    expect(goBack).toHaveBeenCalledOnce();
    await expect.poll(cover).toBeNull();
    // Ends the protection against double taps where the button was.
    vi.advanceTimersByTime(DOUBLE_TAP_MS);
  });

  test.each([
    ['the back gesture', 0],
    ['the button', 0],
    ['the back arrow of the page', 1],
  ])('lets the user cancel a step of a form with %s, and leaves %i pages', async (way, pages) => {
    stopClock();
    openPage();
    const leavePage = vi.fn();
    const pressBack = () => appBackLayer.pressBack() || leavePage();
    vi.spyOn(history, 'back').mockImplementation(leavePage);
    onTestFinished(() => void vi.restoreAllMocks());
    await render(
      <>
        <button type="button" data-leave-button onClick={pressBack}>
          Arrow
        </button>
        <OverlayHost />
      </>,
    );
    const arrow = page.getByRole('button', { name: 'Arrow' }).element();
    const step = blockPageWhile(new Promise<void>(() => {}), { staysOnPage: true });
    const rejection = expect(step).rejects.toBeInstanceOf(UserLeftError);
    await expect.poll(cover).not.toBeNull();
    vi.setSystemTime(Date.now() + LATE_AFTER_MS);
    if (way === 'the button') {
      await page.getByRole('dialog').getByRole('button', { name: '返回' }).click();
    } else if (pages > 0) await drag([centrePointOf(arrow)]);
    else pressBack();
    await rejection;
    expect(leavePage).toHaveBeenCalledTimes(pages);
  });

  test.each(['hit by a double tap', 'removed by the response'])(
    'passes no tap to the page below when the back button is %s',
    async (how) => {
      vi.useFakeTimers({ toFake: ['Date', 'setTimeout', 'clearTimeout'] });
      onTestFinished(() => void vi.useRealTimers());
      const goBack = vi.spyOn(history, 'back').mockImplementation(() => {});
      onTestFinished(() => goBack.mockRestore());
      const buy = vi.fn();
      await render(
        <>
          <button type="button" onClick={buy} className="fixed inset-0 size-full">
            Buy
          </button>
          <OverlayHost />
        </>,
      );
      const unblock = showLoading();
      await expect.poll(cover).not.toBeNull();
      vi.advanceTimersByTime(LATE_AFTER_MS);
      const backButton = page.getByRole('dialog').getByRole('button', { name: '返回' });
      await expect.element(backButton).toBeVisible();
      const buttonCentre = centrePointOf(backButton.element());
      if (how.includes('double')) await drag([buttonCentre]);
      else unblock();
      await expect.poll(cover).toBeNull();
      const onAnyClick = vi.fn();
      document.addEventListener('click', onAnyClick, { capture: true });
      onTestFinished(() => document.removeEventListener('click', onAnyClick, { capture: true }));
      await drag([buttonCentre]);
      await expect.poll(() => onAnyClick.mock.calls.length).toBe(1);
      expect(buy).not.toHaveBeenCalled();
      vi.advanceTimersByTime(DOUBLE_TAP_MS);
      await drag([buttonCentre]);
      await expect.poll(() => buy.mock.calls.length).toBe(1);
    },
  );

  test('enables the tapped button when the user goes back, even while the request is in flight', async () => {
    stopClock();
    openPage();
    const begin = vi.fn(() => new Promise(() => {}));
    await render(
      <>
        <NextButton onClick={begin} />
        <OverlayHost />
      </>,
    );
    const next = page.getByRole('button', { name: 'Next', includeHidden: true });
    await next.click();
    await expect.element(next).toHaveAttribute('aria-busy', 'true');
    await expect.poll(cover).not.toBeNull();
    vi.setSystemTime(Date.now() + LATE_AFTER_MS);
    expect(appBackLayer.pressBack()).toBe(false);
    await expect.element(next).toHaveAttribute('aria-busy', 'false');
    await next.click();
    expect(begin).toHaveBeenCalledTimes(2);
    cancelPageBlocks();
  });

  test('starts the three seconds only after a dialog above the page has closed', async () => {
    await render(<OverlayHost />);
    stopClock();
    const isStillHere = createStillHereCheck();
    const unblock = showLoading();
    const question = openSheet();
    const sendButton = page.getByRole('button', { name: 'Send' });
    await expect.element(sendButton).toBeVisible();
    vi.setSystemTime(Date.now() + LATE_AFTER_MS);
    await sendButton.click();
    await question;
    await expect.poll(cover).not.toBeNull();
    appBackLayer.pressBack();
    expect(isStillHere()).toBe(true);
    vi.setSystemTime(Date.now() + LATE_AFTER_MS);
    appBackLayer.pressBack();
    expect(isStillHere()).toBe(false);
    unblock();
  });

  test('treats going back from a blocked sheet as leaving only that sheet', async () => {
    await render(<OverlayHost />);
    const isOnPage = createStillHereCheck();
    const first = openSheet();
    const isInFirst = createStillHereCheck();
    showLoading();
    cancelPageBlocks();
    expect([isOnPage(), isInFirst()]).toEqual([true, false]);
    await page.getByRole('button', { name: 'Send' }).click();
    await first;
    const second = openSheet();
    const isInSecond = createStillHereCheck();
    expect(isInSecond()).toBe(true);
    await page.getByRole('button', { name: 'Send' }).last().click();
    await second;
    expect([isOnPage(), isInSecond()]).toEqual([true, false]);
  });

  test("doesn't block overlays above all pages, and returns the response after they are closed", async () => {
    await render(<OverlayHost />);
    openPage();
    const advertisement = openSheet({ aboveAllPages: true });
    let respond = (_: string) => {};
    const response = blockPageWhile(
      new Promise<string>((resolve) => {
        respond = resolve;
      }),
    );
    await page.getByRole('button', { name: 'Send' }).click();
    await advertisement;
    await expect.poll(cover).not.toBeNull();
    respond('red packet');
    expect(await response).toBe('red packet');
  });

  test('cancels the wait even if the user only goes back a step within the page', async () => {
    stopClock();
    await render(<OverlayHost />);
    // The page handles the back gesture itself, to go back a step.
    openPage().add(() => {});
    const isStillHere = createStillHereCheck();
    const response = blockPageWhile(new Promise<void>(() => {}));
    await expect.poll(cover).not.toBeNull();
    vi.setSystemTime(Date.now() + LATE_AFTER_MS);
    expect(appBackLayer.pressBack()).toBe(false);
    expect(isStillHere()).toBe(false);
    await expect(response).rejects.toBeInstanceOf(UserLeftError);
  });

  test("doesn't block the app lock, even if the request starts while the app is locked", async () => {
    await render(<OverlayHost />);
    openPage();
    const { visible: visiblePage } = frontLayers.getState();
    frontLayers.setState({ visible: new BackLayer() });
    const response = blockPageWhile(new Promise(() => {}));
    showLoading();
    const reportLate = prepareLateRequestNotice({ mayRepeat: false });
    await new Promise(requestAnimationFrame);
    expect(cover()).toBeNull();
    expect(reportLate('Checking: Transfer')).toBe(true);
    frontLayers.setState({ visible: visiblePage });
    await expect.element(page.getByText('Checking: Transfer')).toBeVisible();
    cancelPageBlocks();
    await expect(response).rejects.toBeInstanceOf(UserLeftError);
  });

  test("cancels only the wait, and doesn't leave the app, if the user goes back on the first page", async () => {
    stopClock();
    openPage();
    frontLayers.setState({ isFirst: true });
    onTestFinished(() => frontLayers.setState({ isFirst: false }));
    await render(<OverlayHost />);
    const response = blockPageWhile(new Promise<void>(() => {}));
    await expect.poll(cover).not.toBeNull();
    vi.setSystemTime(Date.now() + LATE_AFTER_MS);
    expect(appBackLayer.pressBack()).toBe(true);
    await expect(response).rejects.toBeInstanceOf(UserLeftError);
    await expect.poll(cover).toBeNull();
  });

  test('returns the focus to the field, even after a dialog was open above it', async () => {
    await render(
      <>
        <input aria-label="Code" />
        <OverlayHost />
      </>,
    );
    const field = page.getByLabelText('Code');
    await field.click();
    const unblock = showLoading();
    const sheet = openSheet();
    await page.getByRole('button', { name: 'Send' }).click();
    await sheet;
    await expect.poll(cover).not.toBeNull();
    await expect.element(page.getByRole('dialog', { name: 'Codes' })).not.toBeInTheDocument();
    unblock();
    await expect.element(field).toHaveFocus();
  });

  test('returns the focus to the button that opened a dialog, if the tap has closed the dialog', async () => {
    let unblock = () => {};
    const confirmAndBuy = async () => {
      // In many cases, the content of the dialog is first requested from the exchange.
      await blockPageWhile(expect.poll(cover).not.toBeNull());
      await openSheet();
      unblock = showLoading();
    };
    await render(
      <>
        <button type="button" onClick={confirmAndBuy}>
          Buy
        </button>
        <OverlayHost />
      </>,
    );
    const buy = page.getByRole('button', { name: 'Buy' });
    await buy.click();
    await page.getByRole('button', { name: 'Send' }).click();
    await expect.poll(cover).not.toBeNull();
    await expect.element(page.getByRole('dialog', { name: 'Codes' })).not.toBeInTheDocument();
    unblock();
    await expect.element(buy).toHaveFocus();
  });

  test('passes further taps to a button that waits for them, and to nothing else', async () => {
    const [order, change] = [vi.fn(), vi.fn()];
    await render(
      <>
        <button type="button" onClick={order}>
          Buy
        </button>
        <button type="button" onClick={change}>
          25%
        </button>
        <OverlayHost />
      </>,
    );
    const button = (name: string) =>
      page.getByRole('button', { name, includeHidden: true }).element();
    await drag([centrePointOf(button('Buy'))]);
    await expect.poll(() => order.mock.calls.length).toBe(1);
    const unblock = showLoading({ waitsForTapsMs: 60_000 });
    await expect.poll(cover).not.toBeNull();
    await drag([centrePointOf(button('25%'))]);
    await drag([centrePointOf(button('Buy'))]);
    await expect.poll(() => order.mock.calls.length).toBe(2);
    expect(change).not.toHaveBeenCalled();
    // A second block, as for a check before the action is sent, doesn't show the loading indicator
    // earlier.
    const finishCheck = showLoading();
    const delay = () => parseFloat(getComputedStyle(cover() as Element).animationDelay);
    await new Promise(requestAnimationFrame);
    expect(delay()).toBeGreaterThan(50);
    finishCheck();
    unblock();
  });

  test('moves the focus to the page if the form was cleared after sending', async () => {
    const onSend = vi.fn();
    const form = (onClick?: () => void) => (
      <>
        <section tabIndex={-1}>
          <button type="button" disabled={!onClick} onClick={onClick}>
            Send
          </button>
        </section>
        <OverlayHost />
      </>
    );
    const { rerender } = await render(form(onSend));
    await page.getByRole('button', { name: 'Send' }).click();
    const unblock = showLoading();
    await expect.poll(cover).not.toBeNull();
    await rerender(form());
    unblock();
    await expect.poll(cover).toBeNull();
    expect(document.activeElement?.tagName).toBe('SECTION');
  });

  test('keeps the focus in a dialog that is still open, even if the tapped button has disappeared', async () => {
    let unblock = () => {};
    const end = new AbortController();
    onTestFinished(() => end.abort());
    const remove = ({ currentTarget }: MouseEvent<HTMLElement>) => {
      unblock = showLoading();
      currentTarget.remove();
    };
    const open = () =>
      openOverlay(
        (modal) => (
          <Dialog {...modal} label="Cards">
            <button type="button" onClick={remove}>
              Delete
            </button>
          </Dialog>
        ),
        { signal: end.signal },
      );
    await render(
      <>
        <button type="button" onClick={open}>
          Manage
        </button>
        <OverlayHost />
      </>,
    );
    const manage = page.getByRole('button', { name: 'Manage' }).element();
    await userEvent.click(manage);
    await page.getByRole('button', { name: 'Delete' }).click();
    await expect.poll(cover).not.toBeNull();
    unblock();
    await expect.poll(cover).toBeNull();
    expect(document.activeElement).not.toBe(manage);
  });
});
