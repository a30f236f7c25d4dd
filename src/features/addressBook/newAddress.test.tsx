import { expect, test, vi } from 'vitest';
import { openApp } from '@/app/testing/openApp';
import { openExchange } from '@/net/http/testing/openExchange';
import { signInTo } from '@/session/testing/signInTo';

test('trusting an address says that quick withdrawal is off, and leads there', async () => {
  vi.spyOn(console, 'debug').mockImplementation(() => {});
  await signInTo(await openExchange());
  const app = await openApp('/dwAddAddressScreen?coin=USDT');
  await app
    .getByText(/需先开启快捷提币/)
    .getByRole('button')
    .click();
  await expect.element(app.getByRole('heading', { name: '提币地址安全' })).toBeVisible();
});

test('a new address begins with the first coin, and with its network if there is only one', async () => {
  vi.spyOn(console, 'debug').mockImplementation(() => {});
  const exchange = await openExchange();
  await signInTo(exchange);
  const coins = { SOL: { coinName: 'SOL', sort: 7 }, XRP: { coinName: 'XRP', sort: 2 } };
  const path = '/spot/api/finance/v4/account_balance';
  const answer = { path, code: '0', data: { allCoinMap: coins }, times: 99 };
  await exchange.begin('default', { answers: [answer] });
  const app = await openApp('/dwAddAddressScreen');
  const field = (name: string) => expect.element(app.getByRole('combobox', { name }));
  await field('币种').toHaveTextContent('XRP');
  await field('转账网络').toHaveTextContent('XRP');
});
