import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { defineLookUp, passesCheckOrNotify } from '@/data/sending';
import { anything } from '@/lib/read';
import { openExchange } from '@/net/http/testing/openExchange';
import { signInTo } from '@/session/testing/signInTo';
import { OverlayHost } from '@/ui-kit/overlays/OverlayHost';
import { frontLayers } from '@/ui-kit/overlays/openOverlay';
import { toastStore } from '@/ui-kit/Toast/showToast';
import '@/ui-kit/styles.css';
import { sendAndShowOutcome } from '.';

beforeEach(async () => {
  vi.spyOn(console, 'debug').mockImplementation(() => {});
  await signInTo(await openExchange());
});

const transfer = (key: string) => ({
  key,
  path: '/spot/api/contract/co_transfer',
  body: { transferType: 'wallet_to_contract', coinSymbol: 'USDT', amount: 5 },
  read: anything,
  lookUp: defineLookUp('test', { title: () => 'Test', find: null })(null),
});

test("doesn't show “Not sent” on a page that `checkBeforeSending` has opened", async () => {
  await render(<OverlayHost />);
  onTestFinished(() => frontLayers.setState({ visit: '' }));
  const checkBeforeSending = async () => {
    frontLayers.setState({ visit: 'deposit' });
    return false;
  };
  expect(await sendAndShowOutcome({ ...transfer('deposit'), checkBeforeSending })).toBeNull();
  expect(toastStore.getState().toast).toBeNull();
});

test('sends nothing if the user goes back while `checkBeforeSending` runs, and ignores its result', async () => {
  await render(<OverlayHost />);
  const back = vi.spyOn(history, 'back').mockImplementation(() => {});
  onTestFinished(() => back.mockRestore());
  let endCheck = (_: string) => {};
  const check = new Promise<string>((resolve) => {
    endCheck = resolve;
  });
  const checkBeforeSending = () => passesCheckOrNotify(check);
  const outcome = sendAndShowOutcome({
    ...transfer('order'),
    checkBeforeSending,
    hasSlowCheck: true,
  });
  await page.getByRole('dialog', { name: '加载中' }).getByRole('button', { name: '返回' }).click();
  expect(await outcome).toBeNull();
  endCheck('Network error');
  await check;
  expect(toastStore.getState().toast?.text).toBe('Test：未提交');
});

test('shows both outcomes that arrive while the app is locked', async () => {
  const { rerender } = await render(<OverlayHost isLocked />);
  for (const key of ['First', 'Second']) {
    await sendAndShowOutcome(
      { ...transfer(key), body: {}, isTap: false },
      { onRefused: (_refusal, { showMessage }) => showMessage(key) },
    );
  }
  await rerender(<OverlayHost />);
  for (const text of ['First', 'Second']) {
    await expect.element(page.getByRole('status').getByText(text)).toBeVisible();
  }
});
