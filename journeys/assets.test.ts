import { expect, test, vi } from 'vitest';
import { Decimal } from '@/lib/decimal';
import { formatDecimal } from '@/lib/numbers';
import type { Exchange } from '../sandbox/Exchange';
import { averageCost, totalOf } from '../sandbox/ledger/Ledger';
import { accountFromOptions } from '../sandbox/scenarios/accountFromOptions';
import { openPhone } from './support/openPhone';
import { button, dialog, mainTab, tab, waitForText } from './support/pageElements';
import { signIn } from './support/signIn';

const EMAIL = 'history@tembix.test';

function spotAccountOf(exchange: Exchange) {
  const { ledger } = exchange;
  const account = accountFromOptions(exchange, { email: EMAIL });
  const walletCoin = (coin: string) => ({ account, wallet: 'spot', coin }) as const;
  return {
    total: (coin: string) =>
      formatDecimal(totalOf(ledger.balanceOf(walletCoin(coin))), coin === 'USDT' ? 2 : 8),
    deposit: (coin: string, amount: string) =>
      ledger.move({
        ...walletCoin(coin),
        amount: new Decimal(amount),
        kind: 'deposit',
        isExcludedFromProfit: true,
      }),
    cost(coin: string) {
      const records = ledger
        .recordsOf(account)
        .filter((record) => record.wallet === 'spot' && record.coin === coin);
      return formatDecimal(averageCost(records), 2);
    },
  };
}

test('shows a deposit in the balance and on the coin page, and lets the user correct the average cost', async () => {
  const phone = await openPhone('/login', { scenario: 'asset history' });
  const { page, exchange } = phone;
  await signIn(phone, EMAIL);
  const spot = spotAccountOf(exchange);
  await mainTab(page, '资产').tap();
  // Wait for the page first, as the home page has a tab with the same name.
  await waitForText(page, '资产分布');
  await tab(page, '现货').tap();
  await waitForText(page, spot.total('BTC'));

  spot.deposit('BTC', '0.25');
  await waitForText(page, spot.total('BTC'));
  await page
    .getByRole('button', { name: /^BTC Bitcoin|^BTC/ })
    .last()
    .tap();
  await page.waitForURL(/assetsSpotDetails/);
  await waitForText(page, spot.total('BTC'));
  await waitForText(page, spot.cost('BTC'));

  const before = spot.cost('BTC');
  await button(page, '修改成本价').first().tap();
  const sheet = dialog(page, '成本价修改');
  expect(await button(page, '确认').isDisabled()).toBe(true);
  await sheet.getByRole('textbox').fill('40000');
  await button(page, '确认').tap();
  await sheet.waitFor({ state: 'detached' });
  expect(spot.cost('BTC')).not.toBe(before);
  await waitForText(page, spot.cost('BTC'));
});

test('keeps the selected tab of the fund records while the user looks at other records', async () => {
  const phone = await openPhone('/login', { scenario: 'asset history' });
  const { page } = phone;
  await signIn(phone, EMAIL);
  await mainTab(page, '资产').tap();
  await button(page, '历史记录').tap();
  await dialog(page, '选择历史记录').getByText('资金流水').tap();
  await tab(page, '提现记录').tap();
  await waitForText(page, '-201.00');

  const switchTo = async (group: string, account: string) => {
    await page.getByRole('heading').locator('visible=true').getByRole('button').tap();
    await button(page, group).last().tap();
    await button(page, account).last().tap();
  };
  await switchTo('订单', '现货');
  await waitForText(page, '当前委托');
  await switchTo('资金流水', '现货');
  await vi.waitFor(async () =>
    expect(await tab(page, '提现记录').getAttribute('aria-selected')).toBe('true'),
  );

  await page.getByText('-201.00').locator('visible=true').first().tap();
  await page.waitForURL(/assetsTransactionDetail/);
  await waitForText(page, 'TVj7RNVHy6thbM7BWdSe9G6gXwKhjhdNZS');
});

test("hides all amounts with one tap, and shows the next user none of the previous user's amounts", async () => {
  const phone = await openPhone('/login', { scenario: 'asset history' });
  const { page, exchange } = phone;
  await signIn(phone, EMAIL);
  await mainTab(page, '资产').tap();
  await waitForText(page, spotAccountOf(exchange).total('USDT'));
  await button(page, '隐藏金额').first().tap();
  const text = () => page.getByRole('main').locator('visible=true').first().innerText();
  await vi.waitFor(async () => expect(await text()).not.toMatch(/\d[.,]\d*[1-9]/));

  await page.goto('/assetTradeSummaryScreen');
  await waitForText(page, '现货盈亏月历');
  await vi.waitFor(async () => expect(await text()).not.toMatch(/\d[.,]\d/));

  phone.beginScenario('new user');
  phone.beginScenario('expired session', { email: EMAIL });
  await page.reload();
  await page.waitForURL(/login/);
  await signIn(phone, 'new@tembix.test');
  await mainTab(page, '资产').tap();
  await waitForText(page, '添加资金');
  await waitForText(page, '≈ $0.00');
});
