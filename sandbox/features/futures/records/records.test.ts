/*
 * Checks that the separate history lists agree with each other and with the wallet balance. The
 * tests trade through requests while moving the price and the clock, then compare sums over
 * orders, fills, positions and transactions. Others run the history scenario to check paging,
 * filters and order, and to make sure that it leaves open positions alone. One server is shared,
 * so its state is reset before each test.
 */
import { afterAll, beforeEach, expect, test } from 'vitest';
import { Decimal } from '@/lib/decimal';
import { beginScenario } from '../../../scenarios';
import { OrderKind } from '../orders/FuturesOrder';
import { startFuturesTestExchange } from '../testing';
import { updateFuturesAccounts } from '../updateFuturesAccounts';

const testExchange = await startFuturesTestExchange();
beforeEach(() => testExchange.reset());
afterAll(() => testExchange.server.close());

/**
 * Adds one or more fields over all items with Decimal, since adding the amounts as floating-point
 * numbers could break the exact comparisons. Returns text like the records do, and '0' for an
 * empty list.
 */
const sum = <Item extends object>(items: readonly Item[], ...names: (keyof Item)[]) =>
  items
    .flatMap((item) => names.map((name) => String(item[name])))
    .reduce((total, part) => total.plus(part), new Decimal(0))
    .toString();

/**
 * Large enough to get every record of these tests in one page, which the sums need.
 */
const ALL = { page: 1, limit: 100 };
const START_BALANCE = 3000;
const TransactionCode = {
  transferIn: 1,
  funding: 5,
  openingFee: 6,
  closingFee: 7,
  closingProfit: 13,
} as const;

test('reports the same amounts in all records after a day with funding and a liquidation', async () => {
  await testExchange.setMarginMode({ isIsolated: true });
  // The price starts above the limit of 60,000, so the order waits. The drop to 59,990 then fills
  // it.
  testExchange.setPrice(60_010);
  await testExchange.placeOrder({ positionType: 2, price: 60_000, volume: '500' });
  testExchange.setPrice(59_990);
  const fundingTime = Date.UTC(2026, 4, 20, 16);
  // Goes to ten seconds before the funding time, so that the mark price set for ten seconds leads
  // right up to it.
  testExchange.setTime(fundingTime - 10_000);
  testExchange.setPrice(61_200, { isMark: true, seconds: 10 });
  testExchange.setTime(fundingTime);
  updateFuturesAccounts(testExchange.server.exchange());
  // Closes 200 of the 500 contracts, which leaves 300 for the liquidation.
  await testExchange.placeOrder({
    open: 'CLOSE',
    side: 'SELL',
    type: OrderKind.market,
    volume: '200',
  });
  // Both prices have to fall: the first call moves the last price, the second the mark price that
  // risk is measured by.
  testExchange.setPrice(57_000);
  testExchange.setPrice(57_000, { isMark: true });

  const list = async (path: string, body = {}) =>
    (await testExchange.request(path, { ...ALL, contractId: 1, ...body })).data;
  const { orderList } = await list('order/history_order_list');
  const { tradeHisList: fills } = await list('order/his_trade_list');
  const { positionList } = await list('position/history_position_list');
  const { transactions } = await list('record/get_transaction_list_v2', { symbol: 'USDT' });

  // Newest first: the liquidation, the partial closing and the opening order.
  expect(orderList.map(({ type }: { type: number }) => type)).toEqual([
    OrderKind.liquidation,
    OrderKind.market,
    OrderKind.limit,
  ]);
  for (const order of orderList) {
    const fillsOfOrder = fills.filter(
      ({ orderId }: { orderId: string }) => orderId === order.orderId,
    );
    // The average price is the money traded divided by the volume: 100 at 10 and 200 at 13 give
    // 3600 / 300 = 12. Both sides are cut to 9 decimals because the division may not end.
    const money = fillsOfOrder.reduce(
      (total: Decimal, fill: { price: string; volume: string }) =>
        total.plus(new Decimal(fill.price).times(fill.volume)),
      new Decimal(0),
    );
    expect(sum(fillsOfOrder, 'volume')).toBe(order.dealVolume);
    expect(sum(fillsOfOrder, 'fee')).toBe(order.tradeFee);
    expect(money.div(order.dealVolume).toDecimalPlaces(9).toString()).toBe(
      new Decimal(order.avgPrice).toDecimalPlaces(9).toString(),
    );
  }

  const [position] = positionList;
  expect(positionList).toHaveLength(1);
  // Status 0 means that nothing is left open: 200 contracts closed by order and 300 by the
  // liquidation.
  expect(position).toMatchObject({ status: 0, volume: '500', closeVolume: '500' });
  // Fees and funding carry their own sign, so simply adding them to the profit gives the realised
  // amount.
  expect(sum(positionList, 'closeProfit', 'tradeFee', 'capitalFee')).toBe(
    position.historyRealizedAmount,
  );
  // The starting balance is added separately below, so counting transfers in as well would count
  // it twice.
  const tradingTransactions = transactions.filter(
    ({ typeCode }: { typeCode: number }) => typeCode !== TransactionCode.transferIn,
  );
  const sumOfCodes = (...codes: number[]) =>
    sum(
      tradingTransactions.filter(({ typeCode }: { typeCode: number }) => codes.includes(typeCode)),
      'amount' as never,
    );
  expect(sumOfCodes(TransactionCode.closingProfit)).toBe(position.closeProfit);
  expect(sumOfCodes(TransactionCode.openingFee, TransactionCode.closingFee)).toBe(
    position.tradeFee,
  );
  expect(sumOfCodes(TransactionCode.funding)).toBe(position.capitalFee);
  // Ties the records to the real balance: a booking without a transaction, or one listed twice,
  // would show up here.
  expect((await testExchange.usdtAccount()).walletBalance).toBe(
    new Decimal(START_BALANCE).plus(sum(tradingTransactions, 'amount' as never)).toString(),
  );
});

test('returns three pages of each kind of record, filtered and newest first', async () => {
  beginScenario(testExchange.server.exchange(), 'futures history', {});
  const paths: [string, string, object?][] = [
    ['order/history_order_list', 'orderList'],
    ['order/history_trigger_order_list', 'trigOrderList', { triggerTypes: '1,2,6' }],
    ['order/history_trigger_order_list', 'trigOrderList', { triggerTypes: '3,4' }],
    ['order/his_trade_list', 'tradeHisList', { contractId: 1 }],
    ['position/history_position_list', 'positionList'],
    ['record/get_transaction_list_v2', 'transactions'],
  ];
  // A filled third page with 10 entries each needs more than 20 records. The path is part of the
  // compared value, so a failure shows which list is too short.
  for (const [path, name, body] of paths) {
    const { data } = await testExchange.request(path, { page: 3, limit: 10, ...body });
    expect([path, data.count > 20, data[name].length > 0]).toEqual([path, true, true]);
  }
  const { data } = await testExchange.request('position/history_position_list', {
    ...ALL,
    side: 'SELL',
  });
  // The scenario sells in rounds 1, 4, 7 and so on up to 22, which makes 8 of 24.
  expect(data.count).toBe(8);
  const times = data.positionList.map(({ mtime }: { mtime: number }) => mtime);
  expect(times).toEqual(times.toSorted((one: number, other: number) => other - one));
  // No margin is in use any more, so the scenario has closed what it opened.
  expect((await testExchange.usdtAccount()).isolateMargin).toBe('0');
});

test('charges a closing and an opening fee for an order that reverses a position', async () => {
  testExchange.futuresAccount().isOneWay = true;
  testExchange.setPrice(60_010);
  await testExchange.placeOrder({ price: 60_000, volume: '500' });
  testExchange.setPrice(59_990);
  // The volume of this market order is an amount in the quote coin: 4799.2 / 59,990 = 0.08, or 800
  // contracts of 0.0001. Of these, 500 close the long and 300 open the short.
  await testExchange.placeOrder({ side: 'SELL', type: OrderKind.market, volume: '4799.2' });
  expect(await testExchange.positions()).toMatchObject([
    { orderSide: 'SELL', positionVolume: '300' },
  ]);
  const { data } = await testExchange.request('record/get_transaction_list_v2', {
    ...ALL,
    symbol: 'USDT',
  });
  const codes = data.transactions.map(({ typeCode }: { typeCode: number }) => typeCode);
  // The list is newest first, so the profit was booked first, then the closing fee and last the
  // opening fee.
  expect(codes.slice(0, 3)).toEqual([
    TransactionCode.openingFee,
    TransactionCode.closingFee,
    TransactionCode.closingProfit,
  ]);
});

test("leaves the account's open positions unchanged when the history scenario runs", async () => {
  testExchange.setPrice(60_010);
  await testExchange.placeOrder({ price: 60_000, volume: '500' });
  testExchange.setPrice(59_990);
  await testExchange.placeOrder({ contractId: 2, type: OrderKind.market, volume: '100' });
  const positionsBefore = await testExchange.positions();
  expect(positionsBefore).toHaveLength(2);
  beginScenario(testExchange.server.exchange(), 'futures history', {});
  // Leaves out fields that depend on the current price, which may differ between the two requests.
  const mainFields = ({ id, positionVolume, openAvgPrice }: Record<string, string>) => [
    ...[id, positionVolume, openAvgPrice],
  ];
  expect((await testExchange.positions()).map(mainFields)).toEqual(positionsBefore.map(mainFields));
  const { data } = await testExchange.request('position/history_position_list', ALL);
  // The limits are the same distance in both directions, as 1 / 1.25 = 0.8. A closing price taken
  // from another contract would fall far outside them.
  for (const { openEndPrice, closePrice } of data.positionList) {
    expect(closePrice / openEndPrice).toBeGreaterThan(0.8);
    expect(closePrice / openEndPrice).toBeLessThan(1.25);
  }
});
