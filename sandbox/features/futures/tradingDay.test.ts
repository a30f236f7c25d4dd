import { afterAll, expect, test } from 'vitest';
import { Decimal } from '@/lib/decimal';
import { fundingOf } from '../../markets/funding';
import { OrderKind } from './orders/FuturesOrder';
import { startFuturesTestExchange } from './testing';
import { updateFuturesAccounts } from './updateFuturesAccounts';

const testExchange = await startFuturesTestExchange();
afterAll(() => testExchange.server.close());

test('keeps every balance exact to the last digit during a day of trading', async () => {
  await testExchange.setMarginMode({ isIsolated: true });
  testExchange.setPrice(60_010);
  await testExchange.placeOrder({ positionType: 2, price: 60_000, volume: '5000' });
  expect(await testExchange.usdtAccount()).toMatchObject({
    walletBalance: '3000',
    lockAmount: '1500',
    availableForOpen: '1500',
  });

  testExchange.setPrice(59_990);
  expect(await testExchange.openOrders()).toEqual([]);
  expect(await testExchange.usdtAccount()).toMatchObject({
    walletBalance: '2994',
    lockAmount: '0',
    isolateMargin: '1500',
    availableForOpen: '1494',
  });

  // Starting ten seconds before the funding at 16:00 UTC, the price moves to 61,200.
  const fundingTime = Date.UTC(2026, 4, 20, 16);
  testExchange.setTime(fundingTime - 10_000);
  testExchange.setPrice(61_200, { isMark: true, seconds: 10 });
  testExchange.setTime(fundingTime);
  updateFuturesAccounts(testExchange.server.exchange());
  const contract = testExchange.futuresAccount().positions[0]?.contract;
  if (!contract) throw new Error('The futures account has no position');
  const funding = new Decimal(30_600).times(fundingOf(contract, fundingTime - 1).rate);
  const minusFunding = (balance: string) => new Decimal(balance).minus(funding).toString();
  expect(funding.gt(0)).toBe(true);
  expect((await testExchange.usdtAccount()).walletBalance).toBe(minusFunding('2994'));

  await testExchange.placeOrder({ open: 'CLOSE', side: 'SELL', price: 61_300, volume: '2000' });
  testExchange.setPrice(61_310);
  expect((await testExchange.usdtAccount()).walletBalance).toBe(minusFunding('3251.548'));
  expect(await testExchange.positions()).toMatchObject([
    {
      positionVolume: '3000',
      openAmount: '900',
      closeProfit: '260',
      tradeFee: '-8.452',
      capitalFee: funding.neg().toString(),
      profitRealizedAmount: minusFunding('251.548'),
      reducePrice: '57272.04',
    },
  ]);

  testExchange.setPrice(57_000);
  expect(await testExchange.positions()).toEqual([]);
  expect(await testExchange.usdtAccount()).toMatchObject({
    walletBalance: minusFunding('2424.569194'),
    availableForOpen: minusFunding('2424.569194'),
    isolateMargin: '0',
  });
  const { data } = await testExchange.request('order/history_order_list', { page: 1, limit: 1 });
  expect(data).toMatchObject({
    count: 3,
    orderList: [{ type: OrderKind.liquidation, forcedPrice: '57272.04' }],
  });
});
