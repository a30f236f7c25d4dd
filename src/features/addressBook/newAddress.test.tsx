import { expect, test, vi } from 'vitest';
import { openApp } from '@/app/testing/openApp';
import { push } from '@/navigation';
import { holdAnswer } from '@/net/http/testing/holdAnswer';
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

test('what is written while an earlier remark is being saved keeps its page open', async () => {
  vi.spyOn(console, 'debug').mockImplementation(() => {});
  const exchange = await openExchange();
  await signInTo(exchange);
  const path = '/spot/api/addr/recent_withdraw_address/edit';
  await exchange.begin('default', { answers: [{ path, code: '0', times: 9 }] });
  const app = await openApp('/dwAddressListScreen');
  const address = {
    id: '7',
    isRecent: true,
    symbol: 'USDT',
    coin: '',
    chain: 'TRC20',
    address: 'TJRabPrwbZy45sbavfcjinPJC18kjpRTv8',
    memo: '',
    remark: '',
    isTrusted: false,
  };
  void push('/dwAddAddressScreen', { address });
  const remark = app.getByRole('textbox', { name: '备注' });
  await remark.fill('Ledger');
  const letCome = holdAnswer('Ledger');
  await app.getByRole('button', { name: '保存' }).click();
  await expect.element(app.getByText(/^正在确认/)).toBeVisible();
  await remark.fill('Ledger 2');
  letCome();
  await expect.element(app.getByText(/: 成功$/)).toBeVisible();
  await expect.element(remark).toHaveValue('Ledger 2');
});
