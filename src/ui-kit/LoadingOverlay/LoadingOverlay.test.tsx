import type { MouseEvent } from 'react';
import { afterEach, describe, expect, onTestFinished, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { Dialog } from '../Dialog/Dialog';
import { useBusy } from '../hooks/useBusy';
import { NavigationBar } from '../NavigationBar/NavigationBar';
import { appBackLayer, BackLayer } from '../overlays/BackLayer';
import { DOUBLE_TAP_MS } from '../overlays/coverLastTap';
import { OverlayHost } from '../overlays/OverlayHost';
import { frontLayers, openOverlay } from '../overlays/openOverlay';
import '../styles.css';
import { watchPlace } from '../overlays/watchPlace';
import { at, drag } from '../testing/drag';
import { heldByTap } from './heldByTap';
import { endHold, goBackFromHeld, HELD_MS, holds } from './holds';
import { showLoading } from './showLoading';
import { HasGone, whileLoading } from './whileLoading';

// What a failed test has left would fail its next try, and all after it.
afterEach(() => holds.getState().forEach(endHold));

/** However long the browser takes, no more than that has gone by. */
function holdTheClock() {
  vi.useFakeTimers({ toFake: ['Date'] });
  onTestFinished(() => void vi.useRealTimers());
}

/** What tests draw stands on a page, whose own steps back its layer hears. */
function openPage() {
  const layer = new BackLayer();
  const { page: before, shown } = frontLayers.getState();
  frontLayers.setState({ page: layer, shown: layer });
  onTestFinished(() => frontLayers.setState({ page: before, shown }));
  return layer;
}

function Next({ onClick }: { readonly onClick: () => Promise<unknown> }) {
  const { isBusy, run } = useBusy();
  return (
    <button type="button" aria-busy={isBusy} onClick={() => run(onClick)}>
      Next
    </button>
  );
}

test('while something loads, neither touches nor keys nor the back gesture do anything', async () => {
  holdTheClock();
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
  const [first, second] = [showLoading(), showLoading()];
  await expect.poll(() => document.querySelector('dialog[open]')).not.toBeNull();
  first();
  first();
  await drag([at(pay)]);
  await userEvent.keyboard('{Escape}{Escape}{Tab}{Enter}');
  expect(appBackLayer.press()).toBe(true);
  expect(onClick).not.toHaveBeenCalled();

  second();
  await expect.poll(() => document.querySelector('dialog')).toBeNull();
  await drag([at(pay)]);
  expect(onClick).toHaveBeenCalledOnce();
});

describe('from the tap on a page is still', () => {
  const cover = () => document.querySelector('dialog[open].loading-overlay');
  const openSheet = (options = {}) =>
    openOverlay<void>(
      ({ close, ...modal }) => (
        <Dialog {...modal} label="Codes">
          <button type="button" onClick={() => close()}>
            Send
          </button>
        </Dialog>
      ),
      options,
    );

  test('what opens later lies above it and can be used, and below it nothing has changed', async () => {
    await render(
      <>
        <input aria-label="Amount" defaultValue="5000" />
        <OverlayHost />
      </>,
    );
    await page.getByLabelText('Amount').click();
    const free = showLoading();
    await expect.poll(cover).not.toBeNull();
    await userEvent.keyboard('1');
    const sheet = openSheet();
    await expect.poll(cover).toBeNull();
    await page.getByRole('button', { name: 'Send' }).click();
    await sheet;
    await expect.poll(cover).not.toBeNull();
    free();
    await expect.poll(cover).toBeNull();
    await expect.element(page.getByLabelText('Amount')).toHaveValue('5000');
  });

  test.each([
    ['stays as it was sent', { isFirst: false, mayRepeat: false }, true],
    ['is free where nobody can leave it', { isFirst: true, mayRepeat: false }, false],
    ['is free for what may go again', { isFirst: false, mayRepeat: true }, false],
  ])('with a late answer it %s', async (_, { isFirst, mayRepeat }, staysHeld) => {
    frontLayers.setState({ isFirst });
    onTestFinished(() => frontLayers.setState({ isFirst: false }));
    holdTheClock();
    await render(<OverlayHost />);
    const answered = showLoading();
    const isLate = heldByTap(mayRepeat);
    vi.setSystemTime(Date.now() + HELD_MS);
    expect(isLate('Checking: Transfer')).toBe(staysHeld);
    if (staysHeld) {
      await expect.element(page.getByText('Checking: Transfer')).toBeVisible();
      answered();
    }
    await expect.poll(cover).toBeNull();
  });

  test('after three seconds the way back is open, and nothing comes of what was begun', async () => {
    holdTheClock();
    openPage();
    await render(<OverlayHost />);
    const isHere = watchPlace();
    const answer = whileLoading(new Promise(() => {}));
    const after = showLoading();
    await expect.poll(cover).not.toBeNull();
    expect(appBackLayer.press()).toBe(true);
    expect(isHere()).toBe(true);

    vi.setSystemTime(Date.now() + HELD_MS);
    // The page hears it now.
    expect(appBackLayer.press()).toBe(false);
    await expect.poll(cover).toBeNull();
    expect(isHere()).toBe(false);
    await expect(answer).rejects.toBeInstanceOf(HasGone);
    after();
  });

  test('the arrow of the page leaves it, too, as does a button of its own', async () => {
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
    const hold = async () => {
      const isHere = watchPlace();
      showLoading();
      await expect.poll(cover).not.toBeNull();
      await drag([at(arrow)]);
      expect(leave).not.toHaveBeenCalled();
      return isHere;
    };
    vi.useFakeTimers({ toFake: ['Date', 'setTimeout', 'clearTimeout'] });
    onTestFinished(() => void vi.useRealTimers());
    const isHere = await hold();
    vi.advanceTimersByTime(HELD_MS);
    await drag([at(arrow)]);
    expect(leave).toHaveBeenCalledOnce();
    expect(isHere()).toBe(false);
    await expect.poll(cover).toBeNull();

    leave.mockClear();
    await hold();
    vi.advanceTimersByTime(HELD_MS);
    await page.getByRole('dialog').getByRole('button', { name: '返回' }).click();
    expect(goBack).toHaveBeenCalledOnce();
    await expect.poll(cover).toBeNull();
    // Its place can be tapped again.
    vi.advanceTimersByTime(DOUBLE_TAP_MS);
  });

  test.each([
    ['the gesture of the phone', 0],
    ['the button', 0],
    ['the arrow of its page', 1],
  ])('who gives up a step of a form by %s leaves %i pages', async (way, pages) => {
    holdTheClock();
    openPage();
    const leavePage = vi.fn();
    const pressBack = () => appBackLayer.press() || leavePage();
    vi.spyOn(history, 'back').mockImplementation(leavePage);
    onTestFinished(() => void vi.restoreAllMocks());
    await render(
      <>
        <button type="button" data-way-out onClick={pressBack}>
          Arrow
        </button>
        <OverlayHost />
      </>,
    );
    const arrow = page.getByRole('button', { name: 'Arrow' }).element();
    const step = whileLoading(new Promise<void>(() => {}), { isStep: true });
    const isGivenUp = expect(step).rejects.toBeInstanceOf(HasGone);
    await expect.poll(cover).not.toBeNull();
    vi.setSystemTime(Date.now() + HELD_MS);
    if (way === 'the button') {
      await page.getByRole('dialog').getByRole('button', { name: '返回' }).click();
    } else if (pages > 0) await drag([at(arrow)]);
    else pressBack();
    await isGivenUp;
    expect(leavePage).toHaveBeenCalledTimes(pages);
  });

  test.each(['taken by a double tap', 'taken away by the answer'])(
    'a way back that is %s lets no tap through to what lay below it',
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
      const free = showLoading();
      await expect.poll(cover).not.toBeNull();
      vi.advanceTimersByTime(HELD_MS);
      const wayBack = page.getByRole('dialog').getByRole('button', { name: '返回' });
      await expect.element(wayBack).toBeVisible();
      const place = at(wayBack.element());
      if (how.includes('double')) await drag([place]);
      else free();
      await expect.poll(cover).toBeNull();
      const heard = vi.fn();
      document.addEventListener('click', heard, { capture: true });
      onTestFinished(() => document.removeEventListener('click', heard, { capture: true }));
      await drag([place]);
      await expect.poll(() => heard.mock.calls.length).toBe(1);
      expect(buy).not.toHaveBeenCalled();
      vi.advanceTimersByTime(DOUBLE_TAP_MS);
      await drag([place]);
      await expect.poll(() => buy.mock.calls.length).toBe(1);
    },
  );

  test('with its page a button is free again, also while the answer is still on its way', async () => {
    holdTheClock();
    openPage();
    const begin = vi.fn(() => new Promise(() => {}));
    await render(
      <>
        <Next onClick={begin} />
        <OverlayHost />
      </>,
    );
    const next = page.getByRole('button', { name: 'Next', includeHidden: true });
    await next.click();
    await expect.element(next).toHaveAttribute('aria-busy', 'true');
    await expect.poll(cover).not.toBeNull();
    vi.setSystemTime(Date.now() + HELD_MS);
    expect(appBackLayer.press()).toBe(false);
    await expect.element(next).toHaveAttribute('aria-busy', 'false');
    await next.click();
    expect(begin).toHaveBeenCalledTimes(2);
    goBackFromHeld();
  });

  test('the three seconds begin when a question that lay above it is gone', async () => {
    await render(<OverlayHost />);
    holdTheClock();
    const isHere = watchPlace();
    const free = showLoading();
    const question = openSheet();
    const answer = page.getByRole('button', { name: 'Send' });
    await expect.element(answer).toBeVisible();
    vi.setSystemTime(Date.now() + HELD_MS);
    await answer.click();
    await question;
    await expect.poll(cover).not.toBeNull();
    appBackLayer.press();
    expect(isHere()).toBe(true);
    vi.setSystemTime(Date.now() + HELD_MS);
    appBackLayer.press();
    expect(isHere()).toBe(false);
    free();
  });

  test('who goes back from a sheet has left that one alone, not its page, nor the next sheet', async () => {
    await render(<OverlayHost />);
    const isOnPage = watchPlace();
    const first = openSheet();
    const isInFirst = watchPlace();
    showLoading();
    goBackFromHeld();
    expect([isOnPage(), isInFirst()]).toEqual([true, false]);
    await page.getByRole('button', { name: 'Send' }).click();
    await first;
    const second = openSheet();
    const isInSecond = watchPlace();
    expect(isInSecond()).toBe(true);
    await page.getByRole('button', { name: 'Send' }).last().click();
    await second;
    expect([isOnPage(), isInSecond()]).toEqual([true, false]);
  });

  test('what lies above all pages is free, and who closes it is where he was', async () => {
    await render(<OverlayHost />);
    openPage();
    const advertisement = openSheet({ aboveAllPages: true });
    let answer = (_: string) => {};
    const opened = whileLoading(
      new Promise<string>((resolve) => {
        answer = resolve;
      }),
    );
    await page.getByRole('button', { name: 'Send' }).click();
    await advertisement;
    await expect.poll(cover).not.toBeNull();
    answer('red packet');
    expect(await opened).toBe('red packet');
  });

  test('who only goes a step back within the page has left it, too', async () => {
    holdTheClock();
    await render(<OverlayHost />);
    openPage().add(() => {});
    const isHere = watchPlace();
    const answer = whileLoading(new Promise<void>(() => {}));
    await expect.poll(cover).not.toBeNull();
    vi.setSystemTime(Date.now() + HELD_MS);
    expect(appBackLayer.press()).toBe(false);
    expect(isHere()).toBe(false);
    await expect(answer).rejects.toBeInstanceOf(HasGone);
  });

  test('what goes on below the lock leaves that free, also what begins only then', async () => {
    await render(<OverlayHost />);
    openPage();
    const { shown: below } = frontLayers.getState();
    frontLayers.setState({ shown: new BackLayer() });
    const answer = whileLoading(new Promise(() => {}));
    showLoading();
    const isLate = heldByTap(false);
    await new Promise(requestAnimationFrame);
    expect(cover()).toBeNull();
    expect(isLate('Checking: Transfer')).toBe(true);
    frontLayers.setState({ shown: below });
    await expect.element(page.getByText('Checking: Transfer')).toBeVisible();
    goBackFromHeld();
    await expect(answer).rejects.toBeInstanceOf(HasGone);
  });

  test('on the first page the gesture of the phone ends the wait, and doesn’t ask to leave the app', async () => {
    holdTheClock();
    openPage();
    frontLayers.setState({ isFirst: true });
    onTestFinished(() => frontLayers.setState({ isFirst: false }));
    await render(<OverlayHost />);
    const answer = whileLoading(new Promise<void>(() => {}));
    await expect.poll(cover).not.toBeNull();
    vi.setSystemTime(Date.now() + HELD_MS);
    expect(appBackLayer.press()).toBe(true);
    await expect(answer).rejects.toBeInstanceOf(HasGone);
    await expect.poll(cover).toBeNull();
  });

  test('the focus comes back to it, also when a question lay above', async () => {
    await render(
      <>
        <input aria-label="Code" />
        <OverlayHost />
      </>,
    );
    const field = page.getByLabelText('Code');
    await field.click();
    const free = showLoading();
    const sheet = openSheet();
    await page.getByRole('button', { name: 'Send' }).click();
    await sheet;
    await expect.poll(cover).not.toBeNull();
    await expect.element(page.getByRole('dialog', { name: 'Codes' })).not.toBeInTheDocument();
    free();
    await expect.element(field).toHaveFocus();
  });

  test('the focus comes back to what had opened the dialog that the tap has closed', async () => {
    let free = () => {};
    const ask = async () => {
      // Often the exchange is asked first what the question has to say.
      await whileLoading(expect.poll(cover).not.toBeNull());
      await openSheet();
      free = showLoading();
    };
    await render(
      <>
        <button type="button" onClick={ask}>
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
    free();
    await expect.element(buy).toHaveFocus();
  });

  test('a button that waits for further taps goes on hearing them, and nothing else does', async () => {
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
    await drag([at(button('Buy'))]);
    await expect.poll(() => order.mock.calls.length).toBe(1);
    const free = showLoading({ pause: 60_000 });
    await expect.poll(cover).not.toBeNull();
    await drag([at(button('25%'))]);
    await drag([at(button('Buy'))]);
    await expect.poll(() => order.mock.calls.length).toBe(2);
    expect(change).not.toHaveBeenCalled();
    // What is asked before it leaves shows no sign of loading at once, either.
    const answer = showLoading();
    const delay = () => parseFloat(getComputedStyle(cover() as Element).animationDelay);
    await new Promise(requestAnimationFrame);
    expect(delay()).toBeGreaterThan(50);
    answer();
    free();
  });

  test('the focus goes to the page when what was sent has emptied its form', async () => {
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
    const free = showLoading();
    await expect.poll(cover).not.toBeNull();
    await rerender(form());
    free();
    await expect.poll(cover).toBeNull();
    expect(document.activeElement?.tagName).toBe('SECTION');
  });

  test('the focus leaves no dialog that is still open when the tap has taken its button away', async () => {
    let free = () => {};
    const end = new AbortController();
    onTestFinished(() => end.abort());
    const remove = ({ currentTarget }: MouseEvent<HTMLElement>) => {
      free = showLoading();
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
        { goesWith: end.signal },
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
    free();
    await expect.poll(cover).toBeNull();
    expect(document.activeElement).not.toBe(manage);
  });
});
