import { expect, test, vi } from 'vitest';
import { openApp } from '@/app/testing/openApp';
import { openExchange } from '@/net/http/testing/openExchange';
import { signInTo } from '@/session/testing/signInTo';

test('another coin clears the amount of a red packet for good', async () => {
  vi.spyOn(console, 'debug').mockImplementation(() => {});
  const exchange = await openExchange();
  await signInTo(exchange);
  const app = await openApp('/redpackCreateScreen');
  const amount = app.getByRole('textbox', { name: '发放数量' });
  const coin = app.getByRole('combobox', { name: '可用币种' });
  const choose = async (name: RegExp) => {
    await coin.click();
    await app.getByRole('dialog').getByRole('button', { name }).first().click();
  };
  await expect.element(coin).toHaveTextContent('USDT');
  await amount.fill('20');
  await choose(/^BTC/);
  await expect.element(amount).toHaveValue('');
  await choose(/^USDT/);
  await expect.element(amount).toHaveValue('');
});
