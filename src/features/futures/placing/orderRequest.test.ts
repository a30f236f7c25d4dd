import { afterAll, beforeEach, expect, test } from 'vitest';
import type { Contract } from '@/data/futures/account';
import { configReader } from '@/data/futures/account/FuturesUserConfig';
import { orderBody } from '@/data/futures/orders';
import { Decimal } from '@/lib/decimal';
import { startFuturesTestExchange } from '../../../../sandbox/features/futures/testing';
import { EMPTY_FORM, type FuturesOrderForm, NO_TARGETS } from '../form/FuturesOrderForm';
import { calculateOrder, type OrderSetting } from '../form/orderPlan';
import type { PlannedForm } from '../form/useFuturesOrderForm';
import { needsPayerChoice } from './orderPayment';
import { requestOf } from './orderRequest';
import type { PreparedOrder } from './prepareOrder';

const day = await startFuturesTestExchange();
beforeEach(() => {
  day.reset();
  day.price(60_000);
});
afterAll(() => day.server.close());

const NOTHING = { quantity: new Decimal(0), closable: new Decimal(0) };

/** Returns the current data of the exchange, as the order form would use them. */
async function settingNow(changes: Partial<OrderSetting>): Promise<OrderSetting> {
  const { data: info } = await day.ask('common/public_info_v2');
  const record = info.contractList.find(({ id }: { id: number }) => id === 1);
  const multiplier = String(record.multiplier);
  const contract = { symbol: 'BTCUSDT', multiplier, record } as Contract;
  const { data } = await day.ask('user/get_user_config', { contractId: 1 });
  const { availableForOpen, accountNormal } = await day.money();
  const [long] = await day.positions();
  const held = new Decimal(long?.positionVolume ?? 0).times(multiplier);
  return {
    contract,
    config: configReader(contract)(data),
    unit: 'cost',
    strategy: 'GTC',
    prices: {
      last: new Decimal(60_000),
      bestAsk: new Decimal('60000.1'),
      bestBid: new Decimal('59999.9'),
    },
    markPrice: new Decimal(60_000),
    available: new Decimal(availableForOpen),
    balance: new Decimal(accountNormal),
    reservedMargin: new Decimal(0),
    held: { long: { quantity: held, closable: held }, short: NOTHING },
    resting: new Decimal(0),
    feeRates: null,
    tiers: [],
    ...changes,
  };
}

async function order(
  form: Partial<FuturesOrderForm>,
  { buys = true, ...changes }: Partial<OrderSetting> & { buys?: boolean } = {},
) {
  const setting = await settingNow(changes);
  const whole = { ...EMPTY_FORM, ...form };
  const plan = calculateOrder(whole, buys, setting);
  const request = requestOf(whole, plan, setting);
  const answer = await day.ask('order/order_create', request ? orderBody(request) : {});
  return { plan, answer };
}

test.each<[string, Partial<FuturesOrderForm>, Partial<OrderSetting> & { buys?: boolean }]>([
  ['buys', { price: '59000', quantity: '100' }, {}],
  [
    'sells for an entered value',
    { price: '61000', quantity: '1000' },
    { buys: false, unit: 'value' },
  ],
  ['spends the whole balance', { price: '59000', ratio: 100 }, {}],
  ['is Post Only', { price: '59000', quantity: '0.02' }, { unit: 'coins', strategy: 'Post Only' }],
])('freezes the displayed margin for a limit order that %s', async (_, form, changes) => {
  const { plan, answer } = await order(form, changes);
  expect(answer).toMatchObject({ code: '0' });
  expect(await day.openOrders()).toMatchObject([{ volume: String(plan.contracts) }]);
  expect(await day.money()).toMatchObject({ lockAmount: String(plan.margin) });
});

test.each([
  ['IOC', 'IOC'],
  ['FOK', 'FOK'],
  ['GTC', 'GTC'],
] as const)('fills an order at a matching price as displayed: %s', async (_, strategy) => {
  const { plan } = await order({ price: '60100', quantity: '50' }, { strategy });
  expect(await day.positions()).toMatchObject([{ positionVolume: String(plan.contracts) }]);
  expect(await day.openOrders()).toEqual([]);
});

test('opens a position at market, and closes it completely in any unit', async () => {
  const { plan } = await order({ type: 'market', quantity: '100' });
  expect(await day.positions()).toMatchObject([{ positionVolume: String(plan.contracts) }]);
  const half = { action: 'close', type: 'market', ratio: 50 } as const;
  await order(half, { buys: false });
  const all = await order({ ...half, ratio: 0, quantity: '99999' }, { buys: false, unit: 'value' });
  expect(all.answer).toMatchObject({ code: '0' });
  expect(await day.positions()).toEqual([]);
});

test.each([59_500, 60_500])(
  'closes a position completely in one-way mode, and opens no opposite one, after the price has moved to %d',
  async (price) => {
    await day.ask('user/edit_user_page_config', { positionModel: 1, expireTime: 14 });
    await order({ price: '60100', quantity: '0.05' }, { unit: 'coins' });
    // The order form still has the old price.
    day.price(price);
    const sold = await order({ type: 'market', quantity: '0.05' }, { unit: 'coins', buys: false });
    expect(sold.answer).toMatchObject({ code: '0' });
    expect(await day.positions()).toEqual([]);
    // Closing costs no margin, so the user isn't asked who pays.
    const form = { setting: null, bonus: 'unknown' } as PlannedForm;
    expect(needsPayerChoice(form, sold as unknown as PreparedOrder)).toBe(false);
  },
);

test('places a trigger order as entered, and sets the targets when an order is filled', async () => {
  const { answer } = await order({
    type: 'trigger',
    triggerPrice: '58000',
    triggersMarket: true,
    quantity: '50',
  });
  expect(answer).toMatchObject({ code: '0' });
  expect(await day.triggers()).toMatchObject([{ triggerPrice: '58000', type: 2 }]);
  const targets = { ...NO_TARGETS, takeProfit: '65000', stopLoss: '55000', ratio: 50 };
  const { plan } = await order({ type: 'market', quantity: '100', targets });
  const part = plan.contracts?.div(2).toFixed(0, Decimal.ROUND_DOWN);
  expect(await day.triggers()).toMatchObject([
    { triggerPrice: expect.any(String), volume: part },
    { triggerPrice: expect.any(String), volume: part },
    { triggerPrice: '58000' },
  ]);
});
