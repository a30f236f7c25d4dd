import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { Button } from '../Button/Button';
import { copyAndConfirm } from '../copyAndConfirm';
import { prepareLateRequestNotice } from '../LoadingOverlay/prepareLateRequestNotice';
import { showLoading } from '../LoadingOverlay/showLoading';
import { OverlayHost } from '../overlays/OverlayHost';
import { Sheet } from '../Sheet/Sheet';
import '../styles.css';
import { showToast, showToastUntilRead, toastStore } from './showToast';

beforeEach(() => vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] }));
afterEach(() => {
  vi.useRealTimers();
  toastStore.setState({ toast: null, unread: [] });
});

const message = (text: string) => page.getByRole('status').getByText(text, { exact: true });

test('hides a message after two seconds, or when the next one is shown', async () => {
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

test('displays a long message for longer', async () => {
  const long = 'Buy 0.001 BTC at 60,000 (Spot, BTCUSDT): Order placed';
  await render(<OverlayHost />);
  showToast(long);
  await expect.element(message(long)).toBeVisible();
  vi.advanceTimersByTime(3000);
  await expect.element(message(long)).toBeVisible();
  vi.advanceTimersByTime(1000);
  await expect.element(message(long)).not.toBeInTheDocument();
});

test.each([undefined, null, ''])('shows no message for %j', async (text) => {
  await render(<OverlayHost />);
  showToast(text);
  await expect.element(page.getByRole('status')).toBeEmptyDOMElement();
});

test("confirms a copied text, and reports an error if it can't be copied", async () => {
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

test('copies a text from a sheet even if the browser refuses access to the clipboard, as browsers inside messenger apps do', async () => {
  const refused = new DOMException('', 'NotAllowedError');
  vi.spyOn(navigator.clipboard, 'writeText').mockRejectedValueOnce(refused);
  const copied = vi.fn();
  const onCopy = ({ target }: Event) => copied((target as HTMLTextAreaElement).value);
  document.addEventListener('copy', onCopy, { once: true });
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

test('hides messages while the app is locked', async () => {
  const { rerender } = await render(<OverlayHost />);
  showToast('Sold 2 BTC');
  await expect.element(message('Sold 2 BTC')).toBeVisible();
  await rerender(<OverlayHost isLocked />);
  showToast('Sold 3 BTC');
  const visibleElements = () =>
    page
      .getByText('Sold')
      .elements()
      .filter((element) => element.checkVisibility());
  await expect.poll(visibleElements).toEqual([]);
});

test('keeps the outcome of an action until the app is unlocked', async () => {
  const { rerender } = await render(<OverlayHost isLocked />);
  const onRead = vi.fn();
  void showToastUntilRead('Sold 2 BTC', 'success').then(onRead);
  showToast('No network');
  void showToastUntilRead('Sold 3 BTC', 'success').then(onRead);
  expect(onRead).not.toHaveBeenCalled();
  await rerender(<OverlayHost />);
  await expect.element(message('Sold 2 BTC')).toBeVisible();
  await expect.element(message('Sold 3 BTC')).toBeVisible();
  vi.advanceTimersByTime(2000);
  await expect.poll(() => onRead.mock.calls.length).toBe(2);
});

test('does not count a message as read while a loading overlay with a text covers it', async () => {
  await render(<OverlayHost />);
  const onRead = vi.fn();
  const hideLoading = showLoading();
  prepareLateRequestNotice({ mayRepeat: false })('Checking: Transfer');
  await expect.element(page.getByText('Checking: Transfer')).toBeVisible();
  void showToastUntilRead('Sold 2 BTC', 'success').then(onRead);
  await expect.element(message('Sold 2 BTC')).toBeInTheDocument();
  vi.advanceTimersByTime(9000);
  await expect.element(message('Sold 2 BTC')).toBeInTheDocument();
  expect(onRead).not.toHaveBeenCalled();
  hideLoading();
  await expect.poll(() => page.getByText('Checking: Transfer').query()).toBeNull();
  vi.advanceTimersByTime(2000);
  await expect.poll(() => onRead.mock.calls.length).toBe(1);
});

const visibleTexts = () =>
  page
    .getByRole('status')
    .getByRole('paragraph')
    .elements()
    .map(({ textContent }) => textContent);

test('shows the three oldest unread messages and the latest one, and keeps the others for later', async () => {
  await render(<OverlayHost />);
  for (const text of ['First', 'Second', 'Third', 'Fourth', 'Fifth']) void showToastUntilRead(text);
  showToast('Copied');
  await expect.poll(visibleTexts).toEqual(['First', 'Second', 'Third', 'Copied']);
  vi.advanceTimersByTime(2000);
  await expect.poll(visibleTexts).toEqual(['Fourth', 'Fifth']);
  vi.advanceTimersByTime(2000);
  await expect.poll(visibleTexts).toEqual([]);
});

test('merges equal messages, unless they name what they are about', async () => {
  await render(<OverlayHost />);
  const onRead = vi.fn();
  void showToastUntilRead('Done', 'success').then(onRead);
  for (const _ of [1, 2]) void showToastUntilRead('Paid 5 USDT', 'success', { hasTitle: true });
  void showToastUntilRead('Done', 'success').then(onRead);
  await expect.poll(visibleTexts).toEqual(['Paid 5 USDT', 'Paid 5 USDT', 'Done']);
  vi.advanceTimersByTime(2000);
  await expect.poll(() => onRead.mock.calls.length).toBe(2);
});

test('restarts the time of a message when the app returns from the background', async () => {
  await render(<OverlayHost />);
  const onRead = vi.fn();
  const setHidden = (isHidden: boolean) => {
    vi.spyOn(document, 'hidden', 'get').mockReturnValue(isHidden);
    document.dispatchEvent(new Event('visibilitychange'));
  };
  void showToastUntilRead('Sold 2 BTC').then(onRead);
  await expect.element(message('Sold 2 BTC')).toBeVisible();
  vi.advanceTimersByTime(600);
  setHidden(true);
  vi.advanceTimersByTime(60_000);
  expect(visibleTexts()).toEqual(['Sold 2 BTC']);
  setHidden(false);
  vi.advanceTimersByTime(600);
  await Promise.resolve();
  expect(onRead).not.toHaveBeenCalled();
  vi.advanceTimersByTime(1300);
  expect(visibleTexts()).toEqual(['Sold 2 BTC']);
  vi.advanceTimersByTime(100);
  await expect.poll(visibleTexts).toEqual([]);
  vi.restoreAllMocks();
});
