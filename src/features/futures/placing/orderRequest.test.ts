import { afterAll, beforeEach, expect, test } from 'vitest';
import type { Contract } from '@/data/futures/account';
import { configReader } from '@/data/futures/account/FuturesUserConfig';
import { orderBody } from '@/data/futures/orders';
import { Decimal } from '@/lib/decimal';
import { startFuturesTestExchange } from '../../../../sandbox/features/futures/testing';
import { EMPTY_FORM, type FuturesOrderForm, NO_TARGETS } from '../form/FuturesOrderForm';
import { calculateOrder, type OrderConditions } from '../form/orderPlan';
import type { PlannedForm } from '../form/useFuturesOrderForm';
import { needsPayerChoice } from './orderPayment';
import { createOrderRequest } from './orderRequest';
import type { PreparedOrder } from './prepareOrder';

const testExchange = await startFuturesTestExchange();
beforeEach(() => {
  testExchange.reset();
  testExchange.setPrice(60_000);
});
afterAll(() => testExchange.server.close());

const NO_POSITION = { quantity: new Decimal(0), closable: new Decimal(0) };

/** Returns the current data of the exchange, as the order form would use them. */
async function fetchConditions(changes: Partial<OrderConditions>): Promise<OrderConditions> {
  const { data: info } = await testExchange.request('common/public_info_v2');
  const record = info.contractList.find(({ id }: { id: number }) => id === 1);
  const multiplier = String(record.multiplier);
  const contract = { symbol: 'BTCUSDT', multiplier, record } as Contract;
  const { data } = await testExchange.request('user/get_user_config', { contractId: 1 });
  const { availableForOpen, accountNormal } = await testExchange.usdtAccount();
  const [long] = await testExchange.positions();
  const longQuantity = new Decimal(long?.positionVolume ?? 0).times(multiplier);
  return {
    contract,
    config: configReader(contract)(data),
    unit: 'cost',
    timeInForce: 'GTC',
    prices: {
      last: new Decimal(60_000),
      bestAsk: new Decimal('60000.1'),
      bestBid: new Decimal('59999.9'),
    },
    markPrice: new Decimal(60_000),
    available: new Decimal(availableForOpen),
    balance: new Decimal(accountNormal),
    reservedMargin: new Decimal(0),
    positions: { long: { quantity: longQuantity, closable: longQuantity }, short: NO_POSITION },
    openingOrders: new Decimal(0),
    feeRates: null,
    tiers: [],
    ...changes,
  };
}

async function placeOrder(
  form: Partial<FuturesOrderForm>,
  { buys = true, ...changes }: Partial<OrderConditions> & { buys?: boolean } = {},
) {
  const conditions = await fetchConditions(changes);
  const fullForm = { ...EMPTY_FORM, ...form };
  const plan = calculateOrder(fullForm, buys, conditions);
  const request = createOrderRequest(fullForm, plan, conditions);
  const response = await testExchange.request(
    'order/order_create',
    request ? orderBody(request) : {},
  );
  return { plan, response };
}

test.each<[string, Partial<FuturesOrderForm>, Partial<OrderConditions> & { buys?: boolean }]>([
  ['buys', { price: '59000', quantity: '100' }, {}],
  [
    'sells for an entered value',
    { price: '61000', quantity: '1000' },
    { buys: false, unit: 'value' },
  ],
  ['spends the whole balance', { price: '59000', ratio: 100 }, {}],
  [
    'is Post Only',
    { price: '59000', quantity: '0.02' },
    { unit: 'coins', timeInForce: 'Post Only' },
  ],
])('freezes the displayed margin for a limit order that %s', async (_, form, changes) => {
  const { plan, response } = await placeOrder(form, changes);
  expect(response).toMatchObject({ code: '0' });
  expect(await testExchange.openOrders()).toMatchObject([{ volume: String(plan.contracts) }]);
  expect(await testExchange.usdtAccount()).toMatchObject({ lockAmount: String(plan.margin) });
});

test.each([
  ['IOC', 'IOC'],
  ['FOK', 'FOK'],
  ['GTC', 'GTC'],
] as const)('fills an order at a matching price as displayed: %s', async (_, timeInForce) => {
  const { plan } = await placeOrder({ price: '60100', quantity: '50' }, { timeInForce });
  expect(await testExchange.positions()).toMatchObject([
    { positionVolume: String(plan.contracts) },
  ]);
  expect(await testExchange.openOrders()).toEqual([]);
});

test('opens a position at market, and closes it completely in any unit', async () => {
  const { plan } = await placeOrder({ type: 'market', quantity: '100' });
  expect(await testExchange.positions()).toMatchObject([
    { positionVolume: String(plan.contracts) },
  ]);
  const half = { action: 'close', type: 'market', ratio: 50 } as const;
  await placeOrder(half, { buys: false });
  const all = await placeOrder(
    { ...half, ratio: 0, quantity: '99999' },
    { buys: false, unit: 'value' },
  );
  expect(all.response).toMatchObject({ code: '0' });
  expect(await testExchange.positions()).toEqual([]);
});

test.each([59_500, 60_500])(
  'closes a position completely in one-way mode, and opens no opposite one, after the price has moved to %d',
  async (price) => {
    await testExchange.request('user/edit_user_page_config', { positionModel: 1, expireTime: 14 });
    await placeOrder({ price: '60100', quantity: '0.05' }, { unit: 'coins' });
    // The order form still has the old price.
    testExchange.setPrice(price);
    const sold = await placeOrder(
      { type: 'market', quantity: '0.05' },
      { unit: 'coins', buys: false },
    );
    expect(sold.response).toMatchObject({ code: '0' });
    expect(await testExchange.positions()).toEqual([]);
    // Closing costs no margin, so the user isn't asked who pays.
    const form = { conditions: null, bonusStatus: 'unknown' } as PlannedForm;
    expect(needsPayerChoice(form, sold as unknown as PreparedOrder)).toBe(false);
  },
);

test('places a trigger order as entered, and sets the targets when an order is filled', async () => {
  const { response } = await placeOrder({
    type: 'trigger',
    triggerPrice: '58000',
    triggersMarket: true,
    quantity: '50',
  });
  expect(response).toMatchObject({ code: '0' });
  expect(await testExchange.triggers()).toMatchObject([{ triggerPrice: '58000', type: 2 }]);
  const targets = { ...NO_TARGETS, takeProfit: '65000', stopLoss: '55000', ratio: 50 };
  const { plan } = await placeOrder({ type: 'market', quantity: '100', targets });
  const part = plan.contracts?.div(2).toFixed(0, Decimal.ROUND_DOWN);
  expect(await testExchange.triggers()).toMatchObject([
    { triggerPrice: expect.any(String), volume: part },
    { triggerPrice: expect.any(String), volume: part },
    { triggerPrice: '58000' },
  ]);
});
