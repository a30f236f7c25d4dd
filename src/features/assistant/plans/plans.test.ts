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
import { followOnce } from '../cards/followOnce';
import { actionState, canStillFollow, markActionUsed, reopenAction } from '../cards/usedActions';
import { accountObstacle, TOO_POOR } from './accountObstacle';
import { readPlanItems } from './PlanItem';
import { type PlanAtHand, planRequest, whyHeldBack } from './planRequest';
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

const SENT = {
  direction: 'Buy',
  entry_price: 59999.96,
  stop_loss: 59000,
  take_profit_1: '62500',
  suggested_position_value: 100.1,
  leverageLevel: 10,
  marginModel: 2,
};

function planOf(changes: object = {}) {
  const [item] = readPlanItems({ items: [{ trade_plan: { ...SENT, ...changes } }] });
  if (!item?.plan) throw new Error('no plan');
  return item.plan;
}

const atHand = (changes: object = {}, others: Partial<PlanAtHand> = {}): PlanAtHand => ({
  plan: planOf(changes),
  contract: CONTRACT,
  lastPrice: new Decimal(60_000),
  isTrading: true,
  state: 'open',
  ...others,
});

test('what is on the card is what is in the sheet and in the order', () => {
  const plan = planOf();
  const request = planRequest(plan, CONTRACT);
  if ('lack' in request) throw new Error(request.lack);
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
  const shown = {
    price: '60,000.0',
    leverage: '10X',
    position: '0.016 BTC',
    takeProfit: '62,500.0',
    stopLoss: '59,000.0',
    loss: '-16.00 USDT',
  };
  expect(planTexts(plan, CONTRACT)).toEqual(shown);
  expect(requestTexts(request, CONTRACT)).toEqual(shown);
});

/** Not every exchange says what can be opened with. */
const moneyOf = (principal: string) =>
  futuresMoneyOf([{ symbol: 'USDT', principal } as FuturesAccount], 'USDT');

test.each<[string, object, string | null]>([
  ['takes its money for the position', {}, TOO_POOR],
  ['leaves enough', { money: moneyOf('2000') }, null],
  ['costs something that nobody knows', { money: () => null }, null],
  ['follows a position that nobody knows', { positions: undefined }, null],
  ['isn’t lower', { config: { positionModel: 'hedge', nowLevel: 10, sellNowLevel: 20 } }, null],
])('an order whose leverage %s', (_, changes, expected) => {
  const request = planRequest(planOf(), CONTRACT);
  if ('lack' in request) throw new Error(request.lack);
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
  expect(accountObstacle(request, { ...account, money: moneyOf('1500'), ...changes })).toBe(
    expected,
  );
});

test('advice can be followed within an hour', () => {
  const at = (age: number) => actionState('plan', serverNowMs() - age);
  expect([at(HOUR - 1000), at(HOUR)]).toEqual(['open', 'over']);
  expect(actionState('plan', null)).toBe('over');
});

test('a question can be asked again of a later answer that says the same, an order can’t', async () => {
  const before = serverNowMs();
  await markActionUsed('same');
  const states = (writtenAt: number) =>
    [true, false].map((isQuestion) => actionState('same', writtenAt, isQuestion));
  expect(states(before)).toEqual(['used', 'used']);
  expect(states(serverNowMs() + 1)).toEqual(['open', 'used']);
});

describe('advice is followed once', () => {
  const followed = (actionKey: string) => ({
    actionKey,
    writtenAt: serverNowMs(),
    sessionId: null,
  });
  const follow = (key: string, outcome: Outcome) => {
    const leave = vi.fn(async (mayLeave: () => Promise<boolean>) =>
      (await mayLeave()) ? outcome : null,
    );
    return followOnce(followed(key), leave);
  };

  test.each<[Outcome, string]>([
    [{ kind: 'placed', data: null }, 'used'],
    [{ kind: 'unknown' }, 'used'],
    [{ kind: 'refused', code: '1', message: 'No' }, 'open'],
    [{ kind: 'dropped' }, 'open'],
    [{ kind: 'busy' }, 'open'],
  ])('after %j it is %s', async (outcome, state) => {
    const key = JSON.stringify(outcome);
    expect(await follow(key, outcome)).toEqual(outcome);
    expect(actionState(key, serverNowMs())).toBe(state);
    expect(await follow(key, outcome)).toEqual(state === 'used' ? null : outcome);
  });

  test('not by who leaves before it does: nothing has come of it', async () => {
    const leave = async (mayLeave: () => Promise<boolean>) => {
      frontLayers.setState({ visit: 'elsewhere' });
      await mayLeave();
      return null;
    };
    await followOnce(followed('left'), leave);
    expect(actionState('left', serverNowMs())).toBe('open');
  });

  test('also by two tabs, which keep each other’s marks', async () => {
    await markActionUsed('here');
    const [own = ''] = secureStore().keys().slice(-1);
    await device.write(own.replace('here', 'elsewhere'), String(serverNowMs()));
    expect(actionState('elsewhere', serverNowMs())).toBe('open');
    expect(await canStillFollow('elsewhere', serverNowMs())).toBe(false);
    // Both have marked the same: the one that was too late takes back its own mark only.
    await device.write(`${own}2`, String(serverNowMs()));
    reopenAction('here');
    expect(await canStillFollow('here', serverNowMs())).toBe(false);
  });
});

test.each<[string, object, Partial<PlanAtHand>]>([
  ['without a side', { direction: 'up' }, {}],
  ['of an unknown contract', {}, { contract: undefined }],
  ['of a contract to come', {}, { isTrading: false }],
  ['without a price', { entry_price: 0 }, {}],
  ['of less than a contract', { suggested_position_value: 0.5 }, {}],
  ['with too much leverage', { leverageLevel: 200 }, {}],
  ['with a stop loss in words', { stop_loss: 'about 80k' }, {}],
  ['whose stop the market has passed', { stop_loss: 59_500 }, { lastPrice: new Decimal(59_000) }],
  ['whose gain lies below its price', { take_profit_1: 58_000 }, {}],
  ['that has been ordered', {}, { state: 'used' }],
  ['of an hour ago', {}, { state: 'over' }],
  ['while nobody knows the last price', {}, { lastPrice: null }],
])('a plan %s stays here, and says why', (_, changes, others) => {
  expect(whyHeldBack(atHand())).toBeNull();
  expect(whyHeldBack(atHand(changes, others))).toBeTruthy();
});

test.each([
  [{ marginModel: 2 }, ['isolated', 'merged', null]],
  [{ positionModel: 1, marginModel: 2, mergeSplitFlag: 2 }, ['cross', 'separate', 'oneWay']],
  [{ position_model: 2, marginModel: 1 }, ['isolated', 'merged', 'hedge']],
])('%j wants these modes', (changes, expected) => {
  const { marginMode, splitMode, positionMode } = planOf(changes).modes;
  expect([marginMode, splitMode, positionMode]).toEqual(expected);
});

test.each<[object, number]>([
  [{ items: [], plans: [{}, {}] }, 2],
  [{ items: [], positions: [] }, 0],
  [{ symbol: 'btcusdt' }, 1],
])('%j has so many plans', (value, count) => expect(readPlanItems(value)).toHaveLength(count));
