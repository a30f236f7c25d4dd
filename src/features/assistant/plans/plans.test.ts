import { beforeAll, describe, expect, test, vi } from 'vitest';
import type { FuturesAccount } from '@/data/assets/accounts';
import {
  type Contract,
  type FuturesPosition,
  type FuturesUserConfig,
  futuresMoneyOf,
} from '@/data/futures/account';
import { orderBody } from '@/data/futures/orders';
import type { Outcome } from '@/data/sending';
import { HOUR } from '@/lib/dates';
import { Decimal } from '@/lib/decimal';
import { serverNowMs } from '@/net/http';
import { initSecureStore, memoryVault, secureStore } from '@/platform/secureStorage';
import { initKvStore } from '@/platform/storage';
import { frontLayers } from '@/ui-kit/overlays/openOverlay';
import { followAdviceOnce } from '../cards/followAdviceOnce';
import { actionState, canStillFollow, markActionUsed, reopenAction } from '../cards/usedActions';
import { buildPlanOrder, findPlanProblem, type PlanSituation } from './buildPlanOrder';
import { findOrderProblem, INSUFFICIENT_BALANCE_TEXT } from './findOrderProblem';
import { readPlanItems } from './PlanItem';
import { planTexts, requestTexts } from './planTexts';

const device = memoryVault();

beforeAll(async () => {
  await initKvStore();
  await initSecureStore(device);
});

const CONTRACT = {
  symbol: 'BTCUSDT',
  base: 'BTC',
  quote: 'USDT',
  multiplier: '0.001',
  pricePrecision: 1,
  quantityPrecision: 3,
  openTime: 0,
  record: { id: 1, maxLever: 125 },
} as Contract;

const TRADE_PLAN = {
  direction: 'Buy',
  entry_price: 59999.96,
  stop_loss: 59000,
  take_profit_1: '62500',
  suggested_position_value: 100.1,
  leverageLevel: 10,
  marginModel: 2,
};

function planOf(changes: object = {}) {
  const [item] = readPlanItems({ items: [{ trade_plan: { ...TRADE_PLAN, ...changes } }] });
  if (!item?.plan) throw new Error('The plan has no order data');
  return item.plan;
}

const situation = (
  changes: object = {},
  otherChanges: Partial<PlanSituation> = {},
): PlanSituation => ({
  plan: planOf(changes),
  contract: CONTRACT,
  lastPrice: new Decimal(60_000),
  isTrading: true,
  state: 'open',
  ...otherChanges,
});

test('shows the same figures on the card and in the sheet, and sends them', () => {
  const plan = planOf();
  const request = buildPlanOrder(plan, CONTRACT);
  if ('problemKey' in request) throw new Error(request.problemKey);
  expect(orderBody(request)).toMatchObject({
    contractId: 1,
    side: 'BUY',
    open: 'OPEN',
    type: 1,
    price: 60_000,
    volume: '16',
    positionType: 2,
    leverageLevel: 10,
    marginSource: 'PRINCIPAL_ONLY',
    takerProfitTrigger: '62500',
    stopLossTrigger: '59000',
    isBatch: 1,
    tpslVolume: 16,
  });
  const texts = {
    price: '60,000.0',
    leverage: '10X',
    position: '0.016 BTC',
    takeProfit: '62,500.0',
    stopLoss: '59,000.0',
    loss: '-16.00 USDT',
  };
  expect(planTexts(plan, CONTRACT)).toEqual(texts);
  expect(requestTexts(request, CONTRACT)).toEqual(texts);
});

/** Balance without `availableForOpen`, which the exchange may leave out. */
const moneyOf = (principal: string) =>
  futuresMoneyOf([{ symbol: 'USDT', principal } as FuturesAccount], 'USDT');

test.each<[string, object, string | null]>([
  ['refuses a lower leverage if the balance is too low', {}, INSUFFICIENT_BALANCE_TEXT],
  ['allows a lower leverage if the balance is sufficient', { money: moneyOf('2000') }, null],
  ['allows a lower leverage if the balance is unknown', { money: () => null }, null],
  ['allows a lower leverage if the positions are unknown', { positions: undefined }, null],
  [
    'does not check the balance if the leverage is not lowered',
    { config: { positionModel: 'hedge', nowLevel: 10, sellNowLevel: 20 } },
    null,
  ],
])('when ordering a plan, %s', (_, changes, expected) => {
  const request = buildPlanOrder(planOf(), CONTRACT);
  if ('problemKey' in request) throw new Error(request.problemKey);
  const position = {
    contractId: 1,
    orderSide: 'BUY',
    leverageLevel: 20,
    positionVolume: '500',
    openAvgPrice: '60000',
    openAmount: '1500',
  } as FuturesPosition;
  const config = { positionModel: 'hedge', nowLevel: 20, sellNowLevel: 20 } as FuturesUserConfig;
  const account = { contract: CONTRACT, config, positions: [position] };
  expect(findOrderProblem(request, { ...account, money: moneyOf('1500'), ...changes })).toBe(
    expected,
  );
});

test('lets the actions below an answer expire after an hour', () => {
  const at = (age: number) => actionState('plan', serverNowMs() - age);
  expect([at(HOUR - 1000), at(HOUR)]).toEqual(['open', 'expired']);
  expect(actionState('plan', null)).toBe('expired');
});

test('lets the user repeat a question when a later answer offers it again, but not an order', async () => {
  const before = serverNowMs();
  await markActionUsed('same');
  const states = (writtenAt: number) =>
    [true, false].map((isQuestion) => actionState('same', writtenAt, isQuestion));
  expect(states(before)).toEqual(['used', 'used']);
  expect(states(serverNowMs() + 1)).toEqual(['open', 'used']);
});

describe('a piece of advice', () => {
  const adviceOf = (actionKey: string) => ({
    actionKey,
    writtenAt: serverNowMs(),
    sessionId: null,
  });
  const follow = (key: string, outcome: Outcome) => {
    const sendOrder = vi.fn(async (checkBeforeSending: () => Promise<boolean>) =>
      (await checkBeforeSending()) ? outcome : null,
    );
    return followAdviceOnce(adviceOf(key), sendOrder);
  };

  test.each<[string, Outcome]>([
    ['used', { kind: 'placed', data: null }],
    ['used', { kind: 'unknown' }],
    ['open', { kind: 'refused', code: '1', message: 'No' }],
    ['open', { kind: 'dropped' }],
    ['open', { kind: 'busy' }],
  ])('is %s after the outcome %j', async (state, outcome) => {
    const key = JSON.stringify(outcome);
    expect(await follow(key, outcome)).toEqual(outcome);
    expect(actionState(key, serverNowMs())).toBe(state);
    expect(await follow(key, outcome)).toEqual(state === 'used' ? null : outcome);
  });

  test('stays open if the user leaves the page before the order is sent', async () => {
    const leaveAndSend = async (checkBeforeSending: () => Promise<boolean>) => {
      frontLayers.setState({ visit: 'elsewhere' });
      await checkBeforeSending();
      return null;
    };
    await followAdviceOnce(adviceOf('left'), leaveAndSend);
    expect(actionState('left', serverNowMs())).toBe('open');
  });

  test('is used once another tab has used it', async () => {
    await markActionUsed('here');
    const [storedKey = ''] = secureStore().keys().slice(-1);
    await device.write(storedKey.replace('here', 'elsewhere'), String(serverNowMs()));
    expect(actionState('elsewhere', serverNowMs())).toBe('open');
    expect(await canStillFollow('elsewhere', serverNowMs())).toBe(false);
    // Both tabs have marked the same action. `reopenAction` removes only the mark of this tab.
    await device.write(`${storedKey}2`, String(serverNowMs()));
    reopenAction('here');
    expect(await canStillFollow('here', serverNowMs())).toBe(false);
  });
});

test.each<[string, object, Partial<PlanSituation>]>([
  ['without a side', { direction: 'up' }, {}],
  ['for an unknown contract', {}, { contract: undefined }],
  ['for a contract that is not traded yet', {}, { isTrading: false }],
  ['without a price', { entry_price: 0 }, {}],
  ['for less than one contract', { suggested_position_value: 0.5 }, {}],
  ['with too much leverage', { leverageLevel: 200 }, {}],
  ['whose stop loss is not a number', { stop_loss: 'about 80k' }, {}],
  [
    'whose stop loss the last price has passed',
    { stop_loss: 59_500 },
    { lastPrice: new Decimal(59_000) },
  ],
  ['whose take profit is below its price', { take_profit_1: 58_000 }, {}],
  ['that was already ordered', {}, { state: 'used' }],
  ['that has expired', {}, { state: 'expired' }],
  ['while the last price is unknown', {}, { lastPrice: null }],
])('refuses to order a plan %s, and gives the reason', (_, changes, otherChanges) => {
  expect(findPlanProblem(situation())).toBeNull();
  expect(findPlanProblem(situation(changes, otherChanges))).toBeTruthy();
});

test.each([
  [{ marginModel: 2 }, ['isolated', 'merged', null]],
  [{ positionModel: 1, marginModel: 2, mergeSplitFlag: 2 }, ['cross', 'separate', 'oneWay']],
  [{ position_model: 2, marginModel: 1 }, ['isolated', 'merged', 'hedge']],
])('reads the futures settings of a plan from %j', (changes, expected) => {
  const { marginMode, splitMode, positionMode } = planOf(changes).modes;
  expect([marginMode, splitMode, positionMode]).toEqual(expected);
});

test.each<[object, number]>([
  [{ items: [], plans: [{}, {}] }, 2],
  [{ items: [], positions: [] }, 0],
  [{ symbol: 'btcusdt' }, 1],
])('finds the plans in %j', (value, count) => expect(readPlanItems(value)).toHaveLength(count));
