import { beforeEach, expect, test, vi } from 'vitest';
import { openApp } from '@/app/testing/openApp';
import { dispatchDeepLink } from '@/navigation';
import { openExchange } from '@/net/http/testing/openExchange';
import { signInTo } from '@/session/testing/signInTo';

beforeEach(async () => {
  vi.spyOn(console, 'debug').mockImplementation(() => {});
  await signInTo(await openExchange());
});

test('clears the form when a link is opened, even if it is the same link again', async () => {
  const screen = await openApp('/main/1/0');
  const quantity = screen.getByRole('textbox', { name: '数量' });
  for (const typed of ['1', '2']) {
    dispatchDeepLink('main/spot?symbol=ETHUSDT&side=SELL');
    await expect.element(screen.getByRole('button', { name: '卖出 ETH' })).toBeVisible();
    await expect.element(quantity).toHaveValue('');
    await quantity.fill(typed);
    await expect.element(quantity).toHaveValue(typed);
  }
});

test('does not send an order that still waits for further taps when a link opens another pair', async () => {
  const screen = await openApp('/main/3/0');
  dispatchDeepLink('main/spot?symbol=BTCUSDT&side=BUY');
  await screen.getByRole('button', { name: '市价' }).click();
  await screen.getByRole('textbox', { name: '金额' }).fill('100');
  await screen.getByRole('button', { name: '买入 BTC' }).click();
  dispatchDeepLink('main/spot?symbol=ETHUSDT&side=BUY');
  await expect.element(screen.getByText(/^市价买入 .* BTC.*：未提交$/)).toBeVisible();
  await expect.element(screen.getByRole('button', { name: '买入 ETH' })).toBeEnabled();
});
