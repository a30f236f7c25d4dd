import { afterAll, beforeEach, describe, expect, onTestFinished, test, vi } from 'vitest';
import {
  adjustMarginAction,
  type CompletePosition,
  holdingOf,
  isCompletePosition,
  positionList,
} from '@/data/futures/account';
import { readFuturesPosition } from '@/data/futures/account/FuturesPosition';
import { type MarketSymbol, reloadSymbols } from '@/data/markets';
import { type Action, restoreLookUp, sendOnce } from '@/data/sending';
import { anyTime } from '@/data/sending/testing/anyTime';
import { tryParseDecimal } from '@/lib/decimal';
import {
  crossMarginRatio,
  isolatedMarginRatio,
  type NullableDecimal,
  returnOnMargin,
  unrealisedProfit,
} from '@/lib/futures';
import { anything } from '@/lib/read';
import { post } from '@/net/http';
import { connectTo } from '@/net/http/testing/connectTo';
import { signInTo } from '@/session/testing/signInTo';
import { futuresAccountOf } from '../../../../sandbox/features/futures/FuturesAccount';
import { openPastPosition } from '../../../../sandbox/features/futures/pastPositions';
import { beginScenario } from '../../../../sandbox/scenarios';
import { accountFromOptions } from '../../../../sandbox/scenarios/accountFromOptions';
import { startTestExchange } from '../../../../sandbox/testing';
import { closeAllPositionsAction, closePositionAction } from './closePositionActions';
import { OrderTypeCode } from './FuturesOrder';
import { triggerOrderList } from './openOrders';
import { placeFuturesOrderAction } from './placeFuturesOrderAction';
import { setTargetsAction, setTrailingStopAction, type Target } from './targetActions';

const server = await startTestExchange();
connectTo(server);
afterAll(() => server.close());

type PositionRecord = Readonly<Record<string, string>> & { readonly positionType: number };
interface AssetsResponse {
  readonly allPositionList: readonly PositionRecord[];
  readonly accountList: readonly Readonly<Record<string, string>>[];
}

const contractOf = ({ multiplier }: PositionRecord) =>
  ({ multiplier, record: {} }) as MarketSymbol<'future'>;

/** Rounds a number to as many decimals as the number from the exchange has. */
const roundLike = (figure: NullableDecimal, received = '') =>
  figure?.toDecimalPlaces(received.split('.')[1]?.length ?? 0).toString();

let openPositions: readonly CompletePosition[] = [];
const fetchPositions = async () => (await positionList.load())?.filter(isCompletePosition) ?? [];
const findPosition = (symbol: string, side: string, index = 0): CompletePosition => {
  const found = openPositions.filter(
    (position) => position.symbol === symbol && position.orderSide === side,
  )[index];
  if (!found) throw new Error(`There is no ${side} position of ${symbol}`);
  return found;
};
const startScenario = (name: string, options = {}) =>
  beginScenario(server.exchange(), name, options);

beforeEach(async () => {
  for (const method of ['debug', 'warn', 'error'] as const) {
    vi.spyOn(console, method).mockImplementation(() => {});
  }
  server.reset();
  await signInTo(server);
  startScenario('futures positions');
  openPositions = await fetchPositions();
});

/** `part` is the trigger price as a fraction of the current price. */
const stopAt = (position: CompletePosition, priceRatio: number, isForPart = false): Target => ({
  kind: 'stopLoss',
  triggerPrice: String(Math.round(Number(position.indexPrice) * priceRatio)),
  basis: 'mark',
  price: null,
  volume: '1',
  isForPart,
});

test('sets a stop loss only for the chosen position', async () => {
  const [long, short] = [findPosition('ETHUSDT', 'BUY'), findPosition('ETHUSDT', 'SELL')];
  const [first, second] = [findPosition('SOLUSDT', 'BUY', 0), findPosition('SOLUSDT', 'BUY', 1)];
  const trailing = { type: 'ratio', distance: '0.05', volume: '1' } as const;
  for (const action of [
    setTargetsAction(long, [stopAt(long, 0.95)]),
    setTargetsAction(short, [stopAt(short, 1.05, true)]),
    setTrailingStopAction(second, trailing),
  ]) {
    expect(await sendOnce({ ...action, key: JSON.stringify(action.body) })).toMatchObject({
      kind: 'placed',
    });
  }
  const targets = (await triggerOrderList.load()) ?? [];
  const targetsOf = ({ id }: CompletePosition) =>
    targets
      .filter((target) => target.positionId === id)
      .map(({ triggerType, isBatch }) => [triggerType, isBatch]);
  expect(targetsOf(long)).toEqual([[1, false]]);
  expect(targetsOf(short)).toEqual([[1, true]]);
  expect(targetsOf(first)).toEqual([]);
  expect(targetsOf(second)).toEqual([[6, true]]);
});

test('changes the margin of one position, closes one position, and closes all only on request', async () => {
  const [first, second] = [findPosition('SOLUSDT', 'BUY', 0), findPosition('SOLUSDT', 'BUY', 1)];
  await sendOnce(adjustMarginAction(first, '5'));
  await sendOnce(closePositionAction(findPosition('ETHUSDT', 'SELL')));
  const remainingPositions = await fetchPositions();
  expect(remainingPositions).toHaveLength(openPositions.length - 1);
  const marginOf = ({ id }: CompletePosition) =>
    remainingPositions.find((position) => position.id === id)?.openAmount;
  expect(Number(marginOf(first))).toBeCloseTo(Number(first.openAmount) + 5, 8);
  expect(marginOf(second)).toBe(second.openAmount);
  expect(remainingPositions.some(({ id }) => id === findPosition('ETHUSDT', 'BUY').id)).toBe(true);
  await sendOnce(closeAllPositionsAction(remainingPositions));
  expect(await fetchPositions()).toEqual([]);
});

test('does not report a position as closed if it was closed elsewhere and reopened', async () => {
  startScenario('futures positions');
  const close = async (position: CompletePosition) => await sendOnce(closePositionAction(position));
  expect(await close(findPosition('BTCUSDC', 'SELL'))).toMatchObject({
    deviationText: '仓位不存在',
  });
  // Separate positions exist side by side, so a new one doesn't change the outcome.
  expect(await close(findPosition('SOLUSDT', 'BUY'))).toEqual({ kind: 'placed', data: null });
  expect(await fetchPositions()).toHaveLength(openPositions.length);
});

test('reports a position as liquidated if that happened after it was last received', async () => {
  await reloadSymbols('future');
  const findReceivedPosition = (index: number) => ({
    ...findPosition('SOLUSDT', 'BUY', index),
    receivedAt: Date.now() - 30_000,
  });
  const [other, position] = [findReceivedPosition(0), findReceivedPosition(1)];
  const find = (action: Action<unknown>) => {
    const now = server.exchange().now();
    return action.lookUp.find?.({
      start: new Date(now),
      end: new Date(now + 60_000),
    });
  };
  expect(await find(closePositionAction(position))).toBe(false);
  startScenario('price run', {
    symbol: 'SOLUSDT',
    price: String(Number(position.reducePrice) * 0.995),
  });
  expect(await find(closePositionAction(position))).toEqual({ deviationText: '该仓位已被强平' });
  await sendOnce({ ...closePositionAction(other), key: 'the other one' });
  expect(await find(closePositionAction(other))).toBe(true);
  const deviationText = '该仓位已被强平（SOLUSDT）';
  expect(await find(closeAllPositionsAction([other, position]))).toEqual({ deviationText });
});

test('reports only the liquidated one of two positions of the same size', async () => {
  await reloadSymbols('future');
  const account = futuresAccountOf(server.exchange(), accountFromOptions(server.exchange(), {}));
  const position = {
    symbol: 'SOLUSDT',
    buys: true,
    value: 500,
    relativeEntryPrice: 1,
    isCross: false,
  };
  for (const _ of [1, 2]) openPastPosition(account, { ...position, isSeparate: true });
  const [first, second] = (await fetchPositions()).filter(
    ({ id }) => !openPositions.some((openPosition) => openPosition.id === id),
  );
  if (!first || !second) throw new Error('The two positions are missing');
  expect(first.positionVolume).toBe(second.positionVolume);
  await sendOnce(adjustMarginAction(second, '100'));
  const receivedAt = Date.now() - 30_000;
  const closing = [first, second].map((closedPosition) =>
    closePositionAction({ ...closedPosition, receivedAt }),
  );
  startScenario('price run', {
    symbol: 'SOLUSDT',
    price: String(Number(first.reducePrice) * 0.995),
  });
  expect((await fetchPositions()).map(({ id }) => id)).toContain(second.id);
  server.exchange().clock.advance(5_000);
  const start = server.exchange().now();
  const time = { start: new Date(start), end: new Date(start + 60_000) };
  expect(await closing[0]?.lookUp.find?.(time)).toEqual({ deviationText: '该仓位已被强平' });
  await sendOnce(closePositionAction(second));
  expect(await closing[1]?.lookUp.find?.(time)).toBe(true);
});

test('reports a position as closed by the user if only the opposite one was liquidated', async () => {
  await reloadSymbols('future');
  const account = futuresAccountOf(server.exchange(), accountFromOptions(server.exchange(), {}));
  const position = {
    symbol: 'SOLUSDT',
    value: 500,
    relativeEntryPrice: 1,
    isCross: false,
    isSeparate: true,
  };
  for (const buys of [true, false]) openPastPosition(account, { ...position, buys });
  const [long, short] = (await fetchPositions()).filter(
    ({ id }) => !openPositions.some((openPosition) => openPosition.id === id),
  );
  if (!long || !short) throw new Error('The two positions are missing');
  expect(long.positionVolume).toBe(short.positionVolume);
  const start = server.exchange().now();
  const time = { start: new Date(start), end: new Date(start + 60_000) };
  startScenario('price run', {
    symbol: 'SOLUSDT',
    price: String(Number(short.reducePrice) * 1.005),
  });
  expect((await fetchPositions()).map(({ id }) => id)).not.toContain(short.id);
  await sendOnce(closePositionAction(long));
  expect(await closePositionAction(long).lookUp.find?.(time)).toBe(true);
});

test('recognises a liquidation even if a cancelled closing order is recorded first', async () => {
  await reloadSymbols('future');
  const position = findPosition('SOLUSDT', 'BUY', 1);
  const { contractId, positionType: marginMode, leverageLevel: leverage, id } = position;
  const closing = { contractId, marginMode, leverage, open: false, buy: false, positionId: id };
  const volume = position.positionVolume ?? '';
  const waiting = { ...closing, type: OrderTypeCode.goodTillCancelled, price: '165', volume };
  const placed = await sendOnce({
    key: 'waiting',
    ...placeFuturesOrderAction({ ...waiting, orderUnit: 2 }),
  });
  expect(placed).toMatchObject({ kind: 'placed' });
  const { lookUp } = closePositionAction({ ...position, receivedAt: Date.now() - 30_000 });
  startScenario('price run', {
    symbol: 'SOLUSDT',
    price: String(Number(position.reducePrice) * 0.995),
  });
  const { fetch } = globalThis;
  let isLiquidationRecorded = false;
  // The first response lacks the liquidation, as if the exchange hadn't recorded it yet.
  const fetchSpy = vi.spyOn(globalThis, 'fetch').mockImplementation(async (...request) => {
    const response = await fetch(...request);
    if (isLiquidationRecorded || !String(request[0]).includes('history_order_list'))
      return response;
    isLiquidationRecorded = true;
    const { data, ...others } = await response.json();
    const orderList = data.orderList.filter(
      (order: PositionRecord) => Number(order.type) !== OrderTypeCode.liquidation,
    );
    return Response.json({ ...others, data: { ...data, orderList } });
  });
  onTestFinished(() => fetchSpy.mockRestore());
  const start = server.exchange().now();
  const time = { start: new Date(start), end: new Date(start + 60_000) };
  expect(await lookUp.find?.(time)).toEqual({ deviationText: '该仓位已被强平' });
});

test.each<[string, string, () => Action<unknown>]>([
  [
    'close a position',
    'order/close_all_position',
    () => closePositionAction(findPosition('BTCUSDT', 'BUY')),
  ],
  [
    'add margin',
    'position/change_position_margin',
    () => adjustMarginAction(findPosition('BTCUSDT', 'BUY'), '7'),
  ],
  [
    'set a stop loss',
    'order/condition_create',
    () =>
      setTargetsAction(findPosition('ETHUSDT', 'BUY'), [
        stopAt(findPosition('ETHUSDT', 'BUY'), 0.95),
      ]),
  ],
])(
  'finds out whether a request to %s went through if its response is missing',
  async (_, path, createAction) => {
    startScenario('lost answers', { path: `/futures/api/${path}` });
    const action = createAction();
    expect(await sendOnce({ ...action, key: path })).toMatchObject({ kind: 'placed', data: null });
  },
);

test('does not mistake a stop loss at another price for the requested one', async () => {
  const long = findPosition('ETHUSDT', 'BUY');
  const stopLoss = (priceRatio: number) => setTargetsAction(long, [stopAt(long, priceRatio)]);
  await sendOnce(stopLoss(0.9));
  expect(await stopLoss(0.9).lookUp.find?.(anyTime)).toBe(true);
  expect(await stopLoss(0.95).lookUp.find?.(anyTime)).toBe(false);
});

test('finds a margin change that an earlier app version has stored without the volume', async () => {
  const { lookUp, ...action } = adjustMarginAction(findPosition('BTCUSDT', 'BUY'), '7');
  await sendOnce({ ...action, lookUp });
  const stored = { ...(lookUp.wanted as object), volume: undefined };
  const restoredLookUp = await restoreLookUp(lookUp.kind, JSON.parse(JSON.stringify(stored)));
  expect(await restoredLookUp?.find?.({ start: new Date(0), end: new Date() })).toBe(true);
});

describe('ignores records that are older than the tap or belong to another position', () => {
  /** Returns the time range in which a request that is sent now would be recorded. */
  function fromNow() {
    server.exchange().clock.advance(10_000);
    const now = server.exchange().now();
    return { start: new Date(now - 4000), end: new Date(now + 60_000) };
  }
  const targetsAt = (position: CompletePosition, stop: number): Target[] => [
    { ...stopAt(position, 1.5), kind: 'takeProfit' },
    stopAt(position, stop),
  ];
  const long = () => findPosition('ETHUSDT', 'BUY');
  const solPositions = () =>
    openPositions
      .filter((position) => position.symbol === 'SOLUSDT' && position.orderSide === 'BUY')
      .sort((one, other) => Number(other.canCloseVolume) - Number(one.canCloseVolume));
  function closePartAction(position: CompletePosition, volume: string): Action<unknown> {
    const { contractId, positionType: marginMode, leverageLevel: leverage, id } = position;
    const order = { contractId, marginMode, leverage, open: false, buy: false, price: null };
    const request = { ...order, type: OrderTypeCode.market, volume, orderUnit: 2, positionId: id };
    const { path, body, lookUp } = placeFuturesOrderAction(request);
    return { key: 'part', path, body, read: anything, lookUp };
  }
  /** Closes as much of the larger position as the smaller one holds. */
  function closePartOfLargerPosition(): Action<unknown> {
    const [one, other] = solPositions();
    if (!one || !other) throw new Error('There are fewer than two positions');
    return closePartAction(one, other.positionVolume);
  }

  test.each<[string, () => Action<unknown>, () => Action<unknown>]>([
    [
      'a stop loss that was added to a take profit',
      () => setTargetsAction(long(), targetsAt(long(), 0.9).slice(0, 1)),
      () => setTargetsAction(long(), targetsAt(long(), 0.9)),
    ],
    [
      'a stop loss that was raised',
      () => setTargetsAction(long(), targetsAt(long(), 0.9)),
      () => setTargetsAction(long(), targetsAt(long(), 0.95)),
    ],
  ])('when looking for %s', async (_, earlierAction, action) => {
    await sendOnce({ ...earlierAction(), isTap: false });
    const time = fromNow();
    expect(await action().lookUp.find?.(time)).toBe(false);
    await sendOnce({ ...action(), isTap: false });
    expect(await action().lookUp.find?.(time)).toBe(true);
  });

  test('when closing part of a position, while another one of the same size is closed', async () => {
    await positionList.reload();
    onTestFinished(positionList.follow(() => {}));
    await vi.waitFor(() => expect(positionList.get()).toHaveLength(openPositions.length));
    const time = fromNow();
    const action = closePartOfLargerPosition();
    const [, other] = solPositions();
    if (other) await sendOnce(closePositionAction(other));
    expect(await action.lookUp.find?.(time)).toEqual([]);
    expect(await sendOnce(action)).toMatchObject({ kind: 'placed' });
    expect(await action.lookUp.find?.(time)).toHaveLength(2);
  });

  test('when removing half of the margin, while half of the position is closed', async () => {
    const position = findPosition('BTCUSDT', 'BUY');
    const action = adjustMarginAction(position, `-${Number(position.openAmount) / 2}`);
    const half = Math.round(Number(position.positionVolume) / 2);
    await sendOnce({ ...closePartAction(position, String(half)), isTap: false });
    await expect(action.lookUp.find?.(fromNow())).rejects.toThrow('The position has changed');
  });
});

test('lets the user close a position again while the first response is missing', async () => {
  const position = findPosition('BTCUSDT', 'BUY');
  startScenario('slow gateway', { path: '/futures/api/order/close_all_position', seconds: 60 });
  const first = sendOnce(closePositionAction(position));
  await new Promise((resolve) => setTimeout(resolve, 1000));
  startScenario('default');
  expect(await sendOnce(closePositionAction(position))).toMatchObject({ kind: 'placed' });
  expect((await fetchPositions()).some(({ id }) => id === position.id)).toBe(false);
  expect(await first).toBeNull();
});

// Retried because a price may change while the exchange prepares its response.
test('calculates exactly the same profits and margin ratios as the exchange', {
  retry: 2,
}, async () => {
  const { data } = await post('/futures/api/position/get_assets_list', {
    body: {},
    read: (value) => value as AssetsResponse,
  });
  const { allPositionList = [], accountList = [] } = data ?? {};
  const holdings = allPositionList.map((received) => ({
    received,
    ...holdingOf(readFuturesPosition(received), contractOf(received)),
    contractId: Number(received.contractId),
    markPrice: tryParseDecimal(received.indexPrice),
  }));
  expect(holdings).toHaveLength(6);
  for (const holding of holdings) {
    const { received, markPrice } = holding;
    const coin = received.symbol?.split('-')[1];
    const isCross = received.positionType === 1;
    const balance = accountList.find(({ symbol }) => symbol === coin)?.accountNormal;
    const crossHoldings = holdings.filter(
      (otherHolding) =>
        otherHolding.received.positionType === 1 &&
        otherHolding.received.symbol?.endsWith(`-${coin}`),
    );
    const profit = unrealisedProfit(holding, markPrice);
    const ratio = isCross
      ? crossMarginRatio(tryParseDecimal(balance), crossHoldings)
      : isolatedMarginRatio(holding, markPrice);
    expect(profit?.toString()).toBe(received.unRealizedAmount);
    expect(roundLike(returnOnMargin(profit, holding.margin), received.returnRate)).toBe(
      received.returnRate,
    );
    expect(roundLike(ratio, received.marginRate)).toBe(received.marginRate);
  }
});
