import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { Button } from '../Button/Button';
import { copyAndConfirm } from '../copyAndConfirm';
import { heldByTap } from '../LoadingOverlay/heldByTap';
import { showLoading } from '../LoadingOverlay/showLoading';
import { OverlayHost } from '../overlays/OverlayHost';
import { Sheet } from '../Sheet/Sheet';
import '../styles.css';
import { showNews, showToast, toastStore } from './showToast';

beforeEach(() => vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] }));
afterEach(() => {
  vi.useRealTimers();
  toastStore.setState({ toast: null, unread: [] });
});

const message = (text: string) => page.getByRole('status').getByText(text, { exact: true });

test('a message stays for two seconds; the next one takes its place', async () => {
  await render(<OverlayHost />);
  showToast('First');
  await expect.element(message('First')).toBeVisible();
  vi.advanceTimersByTime(1500);
  showToast('Second');
  await expect.element(message('First')).not.toBeInTheDocument();
  vi.advanceTimersByTime(1999);
  await expect.element(message('Second')).toBeInTheDocument();
  vi.advanceTimersByTime(1);
  await expect.element(message('Second')).not.toBeInTheDocument();
});

test('a message that names what it is about stays until that can be read', async () => {
  const long = 'Buy 0.001 BTC at 60,000 (Spot, BTCUSDT): Order placed';
  await render(<OverlayHost />);
  showToast(long);
  await expect.element(message(long)).toBeVisible();
  vi.advanceTimersByTime(3000);
  await expect.element(message(long)).toBeVisible();
  vi.advanceTimersByTime(1000);
  await expect.element(message(long)).not.toBeInTheDocument();
});

test.each([undefined, null, ''])('there is nothing to show for %j', async (text) => {
  await render(<OverlayHost />);
  showToast(text);
  await expect.element(page.getByRole('status')).toBeEmptyDOMElement();
});

test('a copy is confirmed, and a refused one is not taken for a copy', async () => {
  await render(<OverlayHost />);
  const write = vi.spyOn(navigator.clipboard, 'writeText').mockResolvedValueOnce();
  await copyAndConfirm('0xabc');
  expect(write).toHaveBeenCalledWith('0xabc');
  await expect.element(message('复制成功')).toBeVisible();
  write.mockRejectedValueOnce(new DOMException('', 'NotAllowedError'));
  const copy = vi.spyOn(document, 'execCommand').mockReturnValueOnce(false);
  await copyAndConfirm('0xabc');
  await expect.element(message('复制失败，请重试')).toBeVisible();
  copy.mockRestore();
});

test('inside a messenger, whose browser refuses the clipboard, a sheet’s text is copied all the same', async () => {
  const refused = new DOMException('', 'NotAllowedError');
  vi.spyOn(navigator.clipboard, 'writeText').mockRejectedValueOnce(refused);
  const copied = vi.fn();
  const hear = ({ target }: Event) => copied((target as HTMLTextAreaElement).value);
  document.addEventListener('copy', hear, { once: true });
  await render(
    <>
      <Sheet open onClose={() => {}} title="Deposit">
        <Button label="Copy" onClick={() => copyAndConfirm('0xabc')} />
      </Sheet>
      <OverlayHost />
    </>,
  );
  const button = page.getByRole('button', { name: 'Copy' });
  await button.click();
  await expect.element(message('复制成功')).toBeVisible();
  expect(copied).toHaveBeenCalledWith('0xabc');
  await expect.element(button).toHaveFocus();
});

test('who finds the app locked reads no message of its user', async () => {
  const { rerender } = await render(<OverlayHost />);
  showToast('Sold 2 BTC');
  await expect.element(message('Sold 2 BTC')).toBeVisible();
  await rerender(<OverlayHost isLocked />);
  showToast('Sold 3 BTC');
  const shown = () =>
    page
      .getByText('Sold')
      .elements()
      .filter((element) => element.checkVisibility());
  await expect.poll(shown).toEqual([]);
});

test('what came of something stays until somebody can look', async () => {
  const { rerender } = await render(<OverlayHost isLocked />);
  const onRead = vi.fn();
  void showNews('Sold 2 BTC', 'success').then(onRead);
  showToast('No network');
  void showNews('Sold 3 BTC', 'success').then(onRead);
  expect(onRead).not.toHaveBeenCalled();
  await rerender(<OverlayHost />);
  await expect.element(message('Sold 2 BTC')).toBeVisible();
  await expect.element(message('Sold 3 BTC')).toBeVisible();
  vi.advanceTimersByTime(2000);
  await expect.poll(() => onRead.mock.calls.length).toBe(2);
});

test('what came of something isn’t read behind what is said of the next one', async () => {
  await render(<OverlayHost />);
  const onRead = vi.fn();
  const answered = showLoading();
  heldByTap(false)('Checking: Transfer');
  await expect.element(page.getByText('Checking: Transfer')).toBeVisible();
  void showNews('Sold 2 BTC', 'success').then(onRead);
  await expect.element(message('Sold 2 BTC')).toBeInTheDocument();
  vi.advanceTimersByTime(9000);
  await expect.element(message('Sold 2 BTC')).toBeInTheDocument();
  expect(onRead).not.toHaveBeenCalled();
  answered();
  await expect.poll(() => page.getByText('Checking: Transfer').query()).toBeNull();
  vi.advanceTimersByTime(2000);
  await expect.poll(() => onRead.mock.calls.length).toBe(1);
});

const shownNow = () =>
  page
    .getByRole('status')
    .getByRole('paragraph')
    .elements()
    .map(({ textContent }) => textContent);

test('the three oldest news and the latest are shown, and “copied” takes nobody’s place', async () => {
  await render(<OverlayHost />);
  for (const text of ['First', 'Second', 'Third', 'Fourth', 'Fifth']) void showNews(text);
  showToast('Copied');
  await expect.poll(shownNow).toEqual(['First', 'Second', 'Third', 'Copied']);
  vi.advanceTimersByTime(2000);
  await expect.poll(shownNow).toEqual(['Fourth', 'Fifth']);
  vi.advanceTimersByTime(2000);
  await expect.poll(shownNow).toEqual([]);
});

test('“done” is said once for two changes, and read for both; two payments are two', async () => {
  await render(<OverlayHost />);
  const onRead = vi.fn();
  void showNews('Done', 'success').then(onRead);
  for (const _ of [1, 2]) void showNews('Paid 5 USDT', 'success', { isNamed: true });
  void showNews('Done', 'success').then(onRead);
  await expect.poll(shownNow).toEqual(['Paid 5 USDT', 'Paid 5 USDT', 'Done']);
  vi.advanceTimersByTime(2000);
  await expect.poll(() => onRead.mock.calls.length).toBe(2);
});

test('what began just before the phone was put away is seen again afterwards', async () => {
  await render(<OverlayHost />);
  const onRead = vi.fn();
  const putAway = (isAway: boolean) => {
    vi.spyOn(document, 'hidden', 'get').mockReturnValue(isAway);
    document.dispatchEvent(new Event('visibilitychange'));
  };
  void showNews('Sold 2 BTC').then(onRead);
  await expect.element(message('Sold 2 BTC')).toBeVisible();
  vi.advanceTimersByTime(600);
  putAway(true);
  vi.advanceTimersByTime(60_000);
  expect(shownNow()).toEqual(['Sold 2 BTC']);
  putAway(false);
  vi.advanceTimersByTime(600);
  await Promise.resolve();
  expect(onRead).not.toHaveBeenCalled();
  vi.advanceTimersByTime(1300);
  expect(shownNow()).toEqual(['Sold 2 BTC']);
  vi.advanceTimersByTime(100);
  await expect.poll(shownNow).toEqual([]);
  vi.restoreAllMocks();
});
