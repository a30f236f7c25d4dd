import { useState } from 'react';
import { afterEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { CodeField } from '../CodeField/CodeField';
import { confirm } from '../ConfirmDialog/confirm';
import { cancelPageBlocks } from '../LoadingOverlay/pageBlocks';
import { openSheet } from '../Sheet/openSheet';
import { Sheet } from '../Sheet/Sheet';
import { TextField } from '../TextField/TextField';
import { centrePointOf, drag } from '../testing/drag';
import '../styles.css';
import { appBackLayer } from './BackLayer';
import { loadOverlay } from './loadOverlay';
import { OverlayHost } from './OverlayHost';
import { openedOverlays, removePageOverlays } from './openOverlay';

const onClosed = vi.fn();
afterEach(() => {
  for (const overlay of openedOverlays.getState()) overlay.remove();
  onClosed.mockClear();
});

const dialog = (name: string) => page.getByRole('dialog', { name });
const button = (name: string) => page.getByRole('button', { name, exact: true });
const pause = () => new Promise((done) => setTimeout(done, 450));
const tapOutside = () => pause().then(() => drag([{ x: 195, y: 20 }]));
const bottomOf = (name: string) => dialog(name).element().getBoundingClientRect().bottom;

function Form({ closesOnTapOutside = true, closesOnBack = true }) {
  const [open, setOpen] = useState(false);
  const [amount, setAmount] = useState('');
  return (
    <>
      <button type="button" onClick={() => setOpen(true)}>
        Open
      </button>
      <Sheet
        title="Amount"
        open={open}
        onClose={() => setOpen(false)}
        onClosed={onClosed}
        closesOnTapOutside={closesOnTapOutside}
        closesOnBack={closesOnBack}
        footer={
          <button type="button" onClick={() => confirm({ message: 'Really?', cancelText: 'No' })}>
            Send
          </button>
        }
      >
        <TextField aria-label="Coins" value={amount} onChange={setAmount} />
      </Sheet>
      <OverlayHost />
    </>
  );
}

const Bar = ({ name, onClick }: { readonly name: string; readonly onClick: () => unknown }) => (
  <button type="button" onClick={onClick} className="h-20 w-full">
    {name}
  </button>
);

const dismissals: Record<string, () => unknown> = {
  'a tap outside': tapOutside,
  'the back gesture': () => appBackLayer.pressBack(),
  'the Escape key': () => userEvent.keyboard('{Escape}'),
  'a drag down': () =>
    drag([centrePointOf(dialog('Amount').element(), 0, -60), { x: 195, y: 840 }]),
  'its close button': () => button('关闭').click(),
};

test.each(Object.entries(dismissals))('closes a sheet with %s', async (_, close) => {
  await render(<Form />);
  await button('Open').click();
  await expect.poll(() => bottomOf('Amount')).toBe(innerHeight);
  await close();
  await expect.element(dialog('Amount')).not.toBeInTheDocument();
  expect(onClosed).toHaveBeenCalledOnce();
  await expect.element(button('Open')).toHaveFocus();
});

test("doesn't close a sheet with the second half of the double tap that opened it", async () => {
  vi.useFakeTimers({ toFake: ['Date'] });
  await render(<Form />);
  await button('Open').click();
  await drag([{ x: 195, y: 20 }]);
  await pause();
  await expect.element(dialog('Amount')).toBeVisible();
  vi.useRealTimers();
});

test('ignores a burst of taps on the sheet that the first tap has opened, and keeps its keyboard open', async () => {
  const send = () =>
    openSheet<void>({
      title: 'Sent',
      content: () => <CodeField value="" onChange={() => {}} autoFocus />,
      footer: (close) => <Bar name="I see" onClick={() => close()} />,
    });
  await render(
    <>
      <div className="fixed inset-x-0 bottom-0">
        <Bar name="Send" onClick={send} />
      </div>
      <OverlayHost />
    </>,
  );
  const tap = () => drag([{ x: 195, y: innerHeight - 40 }]);
  // With fake timers, the taps count as one burst however slow the browser is.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  for (let taps = 0; taps < 6; taps += 1) await tap();
  await expect.element(dialog('Sent')).toBeVisible();
  await expect.element(dialog('Sent').getByRole('textbox')).toHaveFocus();
  vi.runAllTimers();
  vi.useRealTimers();
  await tap();
  await expect.element(dialog('Sent')).not.toBeInTheDocument();
});

test("keeps the second half of a double tap on a dialog's button from reaching the page below", async () => {
  await render(
    <>
      <button type="button" className="fixed inset-0">
        Buy
      </button>
      <OverlayHost />
    </>,
  );
  const answer = confirm({ message: 'Really?' });
  await expect.element(dialog('Really?')).toBeVisible();
  const { x, y } = centrePointOf(button('确认').element());
  const isReached = () => document.elementFromPoint(x, y) === button('Buy').element();
  vi.useFakeTimers({ toFake: ['setTimeout'] });
  await button('确认').click();
  expect(await answer).toBe(true);
  await expect.element(dialog('Really?')).not.toBeInTheDocument();
  expect(isReached()).toBe(false);
  vi.runAllTimers();
  expect(isReached()).toBe(true);
  vi.useRealTimers();
});

test('keeps a sheet that requires an answer open until the user taps one of its buttons', async () => {
  await render(<Form closesOnBack={false} closesOnTapOutside={false} />);
  await button('Open').click();
  const sheet = dialog('Amount');
  await expect.poll(() => bottomOf('Amount')).toBe(innerHeight);
  for (const [way, close] of Object.entries(dismissals)) {
    if (way === 'its close button') continue;
    await close();
  }
  await new Promise((done) => setTimeout(done, 500));
  await expect.element(sheet).toBeVisible();
  expect(bottomOf('Amount')).toBe(innerHeight);
  await button('关闭').click();
  await expect.element(sheet).not.toBeInTheDocument();
});

test.each(['the Escape key', 'a tap outside', 'the back gesture'])(
  'closes only the dialog above a sheet with %s',
  async (way) => {
    await render(<Form />);
    await button('Open').click();
    await button('Send').click();
    await expect.element(dialog('Really?')).toBeVisible();
    await dismissals[way]?.();
    await expect.element(dialog('Really?')).not.toBeInTheDocument();
    await expect.element(dialog('Amount')).toBeVisible();
    await expect.element(button('Send')).toHaveFocus();
  },
);

test('keeps the fields and buttons of a sheet above the keyboard', async () => {
  const keyboard = Object.assign(new EventTarget(), {
    height: innerHeight,
    offsetTop: 0,
    scale: 1,
  });
  vi.spyOn(window, 'visualViewport', 'get').mockReturnValue(keyboard as VisualViewport);
  await render(<Form />);
  await button('Open').click();
  await page.getByLabelText('Coins').click();
  keyboard.height = 400;
  keyboard.dispatchEvent(new Event('resize'));
  await expect.poll(() => bottomOf('Amount')).toBeLessThanOrEqual(400);
  vi.restoreAllMocks();
});

test('resolves `openSheet` to the value that the sheet is closed with', async () => {
  await render(<OverlayHost />);
  const open = () =>
    openSheet<string>({
      title: 'Coins',
      content: (close) => (
        <button type="button" onClick={() => close('BTC')}>
          BTC
        </button>
      ),
    });
  const result = open();
  await button('BTC').click();
  expect(await result).toBe('BTC');

  const dismissed = open();
  await button('关闭').click();
  expect(await dismissed).toBeUndefined();
});

test('distinguishes between confirming, refusing and dismissing a dialog', async () => {
  await render(<OverlayHost />);
  const ask = (title: string) => confirm({ title, message: 'For ever.', cancelText: 'No' });
  const responses = [ask('Delete one?')];
  await button('确认').click();
  responses.push(ask('Delete two?'));
  await dialog('Delete two?').getByText('No').click();
  responses.push(ask('Delete all?'));
  await expect.element(dialog('Delete all?')).toBeVisible();
  await userEvent.keyboard('{Escape}');
  expect(await Promise.all(responses)).toEqual([true, false, undefined]);
});

const Failing = () => {
  throw new Error('The sheet has no data');
};

test('removes a sheet that fails to render, and keeps the page', async () => {
  const consoleError = vi.spyOn(console, 'error').mockImplementation(() => {});
  await render(
    <>
      <p>The page</p>
      <OverlayHost />
    </>,
  );
  const result = openSheet({ title: 'Broken', content: () => <Failing /> });
  expect(await result).toBeUndefined();
  await expect.element(page.getByText('The page')).toBeVisible();
  await expect.element(page.getByRole('status')).not.toBeEmptyDOMElement();
  consoleError.mockRestore();
});

test.each([
  ['stays', () => {}, 'a sheet'],
  ['goes back', cancelPageBlocks, undefined],
])(
  'opens a sheet with a slow script only if the user is still waiting: the user %s',
  async (_, leave, expected) => {
    let deliverScript = (_: string) => {};
    const script = new Promise<string>((resolve) => {
      deliverScript = resolve;
    });
    const loaded = loadOverlay(() => script);
    leave();
    deliverScript('a sheet');
    expect(await loaded).toBe(expected);
  },
);

test('blocks typing while it checks why a sheet failed to load, as a dialog may follow', async () => {
  let respond = (_: Response) => {};
  const response = new Promise<Response>((resolve) => {
    respond = resolve;
  });
  const fetchSpy = vi.spyOn(globalThis, 'fetch').mockReturnValue(response);
  const consoleError = vi.spyOn(console, 'error').mockImplementation(() => {});
  await render(<OverlayHost />);
  void loadOverlay(() => Promise.reject(new TypeError('Failed to fetch')));
  await expect.poll(() => fetchSpy.mock.calls.length).toBe(1);
  await expect.element(dialog('加载中')).toBeInTheDocument();
  respond(new Response('<script type="module" src="/assets/index-next.js"></script>'));
  await expect.element(dialog('应用已更新')).toBeVisible();
  fetchSpy.mockRestore();
  consoleError.mockRestore();
});

test('keeps overlays above all pages open when the account changes', async () => {
  await render(<OverlayHost />);
  void confirm({ message: 'Reset your password', aboveAllPages: true });
  await expect.element(dialog('Reset your password')).toBeVisible();
  removePageOverlays();
  await expect.element(dialog('Reset your password')).toBeVisible();
});

test('opens only overlays above all pages if the account changes while their scripts load', async () => {
  await render(<OverlayHost />);
  const passphrase = openSheet<void>({ title: 'Passphrase', content: () => 'S3CR3T' });
  const question = confirm({ message: 'Paid 5 USDT' });
  void confirm({ message: 'Reset your password', aboveAllPages: true });
  // The scripts of all three are still loading.
  removePageOverlays();
  expect(await Promise.all([passphrase, question])).toEqual([undefined, undefined]);
  await expect.element(dialog('Reset your password')).toBeVisible();
  expect(openedOverlays.getState()).toHaveLength(1);
});

test("closes a dialog when the session that it belongs to ends, and doesn't open it afterwards", async () => {
  await render(<OverlayHost />);
  const session = new AbortController();
  const ask = () => confirm({ message: 'Sent', aboveAllPages: true, signal: session.signal });
  const answer = ask();
  await expect.element(dialog('Sent')).toBeVisible();
  session.abort();
  expect(await answer).toBeUndefined();
  expect(await ask()).toBeUndefined();
  await expect.element(dialog('Sent')).not.toBeInTheDocument();
});
