import { afterAll, expect, test } from 'vitest';
import { Decimal } from '@/lib/decimal';
import { fundingOf } from '../../markets/funding';
import { pulse } from './pulse';
import { startFuturesTestExchange } from './testing';

const day = await startFuturesTestExchange();
afterAll(() => day.server.close());

test('keeps every balance exact to the last digit during a day of trading', async () => {
  await day.setMode(2);
  day.price(60_010);
  await day.order({ positionType: 2, price: 60_000, volume: '5000' });
  expect(await day.money()).toMatchObject({
    walletBalance: '3000',
    lockAmount: '1500',
    availableForOpen: '1500',
  });

  day.price(59_990);
  expect(await day.openOrders()).toEqual([]);
  expect(await day.money()).toMatchObject({
    walletBalance: '2994',
    lockAmount: '0',
    isolateMargin: '1500',
    availableForOpen: '1494',
  });

  // Starting ten seconds before the funding at 16:00 UTC, the price moves to 61,200.
  const fundingTime = Date.UTC(2026, 4, 20, 16);
  day.setTime(fundingTime - 10_000);
  day.price(61_200, { isMark: true, seconds: 10 });
  day.setTime(fundingTime);
  pulse(day.server.exchange());
  const contract = day.desk().positions[0]?.contract;
  if (!contract) throw new Error('no position');
  const funding = new Decimal(30_600).times(fundingOf(contract, fundingTime - 1).rate);
  const paid = (balance: string) => new Decimal(balance).minus(funding).toString();
  expect(funding.gt(0)).toBe(true);
  expect((await day.money()).walletBalance).toBe(paid('2994'));

  await day.order({ open: 'CLOSE', side: 'SELL', price: 61_300, volume: '2000' });
  day.price(61_310);
  expect((await day.money()).walletBalance).toBe(paid('3251.548'));
  expect(await day.positions()).toMatchObject([
    {
      positionVolume: '3000',
      openAmount: '900',
      closeProfit: '260',
      tradeFee: '-8.452',
      capitalFee: funding.neg().toString(),
      profitRealizedAmount: paid('251.548'),
      reducePrice: '57272.04',
    },
  ]);

  day.price(57_000);
  expect(await day.positions()).toEqual([]);
  expect(await day.money()).toMatchObject({
    walletBalance: paid('2424.569194'),
    availableForOpen: paid('2424.569194'),
    isolateMargin: '0',
  });
  const { data } = await day.ask('order/history_order_list', { page: 1, limit: 1 });
  expect(data).toMatchObject({ count: 3, orderList: [{ type: 6, forcedPrice: '57272.04' }] });
});
