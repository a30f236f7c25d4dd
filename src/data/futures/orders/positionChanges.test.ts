import { afterAll, beforeEach, describe, expect, onTestFinished, test, vi } from 'vitest';
import {
  holdingOf,
  isWholePosition,
  movingMargin,
  positionList,
  type WholePosition,
} from '@/data/futures/account';
import { readFuturesPosition } from '@/data/futures/account/FuturesPosition';
import { type MarketSymbol, reloadSymbols } from '@/data/markets';
import { type Action, lookUpAgain, sendOnce } from '@/data/sending';
import { anyTime } from '@/data/sending/testing/anyTime';
import { tryParseDecimal } from '@/lib/decimal';
import {
  crossMarginRatio,
  type Figure,
  isolatedMarginRatio,
  returnOnMargin,
  unrealisedProfit,
} from '@/lib/futures';
import { anything } from '@/lib/read';
import { post } from '@/net/http';
import { connectTo } from '@/net/http/testing/connectTo';
import { signInTo } from '@/session/testing/signInTo';
import { deskOf } from '../../../../sandbox/features/futures/Desk';
import { openHolding } from '../../../../sandbox/features/futures/holdings';
import { beginScenario } from '../../../../sandbox/scenarios';
import { accountIn } from '../../../../sandbox/scenarios/accountIn';
import { startTestExchange } from '../../../../sandbox/testing';
import { closingAllOf, closingOf } from './closing';
import { OrderCode } from './FuturesOrder';
import { triggerOrderList } from './openOrders';
import { placingOf } from './placingOf';
import { settingTargets, settingTrailingStop, type Target } from './targets';

const server = await startTestExchange();
connectTo(server);
afterAll(() => server.close());

type Sent = Readonly<Record<string, string>> & { readonly positionType: number };
interface Answer {
  readonly allPositionList: readonly Sent[];
  readonly accountList: readonly Readonly<Record<string, string>>[];
}

const contractOf = ({ multiplier }: Sent) => ({ multiplier, record: {} }) as MarketSymbol<'future'>;

/** Shares are sent with so many decimals. */
const cutLike = (figure: Figure, sent = '') =>
  figure?.toDecimalPlaces(sent.split('.')[1]?.length ?? 0).toString();

let held: readonly WholePosition[] = [];
const now = async () => (await positionList.load())?.filter(isWholePosition) ?? [];
const named = (symbol: string, side: string, place = 0): WholePosition => {
  const found = held.filter((one) => one.symbol === symbol && one.orderSide === side)[place];
  if (!found) throw new Error(`no ${side} of ${symbol}`);
  return found;
};
const begin = (name: string, options = {}) => beginScenario(server.exchange(), name, options);

beforeEach(async () => {
  for (const method of ['debug', 'warn', 'error'] as const) {
    vi.spyOn(console, method).mockImplementation(() => {});
  }
  server.reset();
  await signInTo(server);
  begin('futures positions');
  held = await now();
});

const stopAt = (position: WholePosition, part: number, isForPart = false): Target => ({
  kind: 'stopLoss',
  triggerPrice: String(Math.round(Number(position.indexPrice) * part)),
  basis: 'mark',
  price: null,
  volume: '1',
  isForPart,
});

test('a target protects the very position that it was set for', async () => {
  const [long, short] = [named('ETHUSDT', 'BUY'), named('ETHUSDT', 'SELL')];
  const [first, second] = [named('SOLUSDT', 'BUY', 0), named('SOLUSDT', 'BUY', 1)];
  const trailing = { type: 'ratio', distance: '0.05', volume: '1' } as const;
  for (const action of [
    settingTargets(long, [stopAt(long, 0.95)]),
    settingTargets(short, [stopAt(short, 1.05, true)]),
    settingTrailingStop(second, trailing),
  ]) {
    expect(await sendOnce({ ...action, key: JSON.stringify(action.body) })).toMatchObject({
      kind: 'placed',
    });
  }
  const targets = (await triggerOrderList.load()) ?? [];
  const of = ({ id }: WholePosition) =>
    targets
      .filter((one) => one.positionId === id)
      .map(({ triggerType, isBatch }) => [triggerType, isBatch]);
  expect(of(long)).toEqual([[1, false]]);
  expect(of(short)).toEqual([[1, true]]);
  expect(of(first)).toEqual([]);
  expect(of(second)).toEqual([[6, true]]);
});

test('margin and closing reach one of several positions, and all only when all are meant', async () => {
  const [first, second] = [named('SOLUSDT', 'BUY', 0), named('SOLUSDT', 'BUY', 1)];
  await sendOnce(movingMargin(first, '5'));
  await sendOnce(closingOf(named('ETHUSDT', 'SELL')));
  const left = await now();
  expect(left).toHaveLength(held.length - 1);
  const marginOf = ({ id }: WholePosition) => left.find((one) => one.id === id)?.openAmount;
  expect(Number(marginOf(first))).toBeCloseTo(Number(first.openAmount) + 5, 8);
  expect(marginOf(second)).toBe(second.openAmount);
  expect(left.some(({ id }) => id === named('ETHUSDT', 'BUY').id)).toBe(true);
  await sendOnce(closingAllOf(left));
  expect(await now()).toEqual([]);
});

test('one that was closed elsewhere and opened anew is not told as closed', async () => {
  begin('futures positions');
  const close = async (position: WholePosition) => await sendOnce(closingOf(position));
  expect(await close(named('BTCUSDC', 'SELL'))).toMatchObject({ instead: '仓位不存在' });
  // Such positions lie side by side.
  expect(await close(named('SOLUSDT', 'BUY'))).toEqual({ kind: 'placed', data: null });
  expect(await now()).toHaveLength(held.length);
});

test('a position that was liquidated since it was seen isn’t told as closed by the user', async () => {
  await reloadSymbols('future');
  const seen = (place: number) => ({
    ...named('SOLUSDT', 'BUY', place),
    heardAt: Date.now() - 30_000,
  });
  const [other, position] = [seen(0), seen(1)];
  const find = (action: Action<unknown>) => {
    const now = server.exchange().now();
    return action.find.find?.({ start: new Date(now), end: new Date(now + 60_000) });
  };
  expect(await find(closingOf(position))).toBe(false);
  begin('price run', { symbol: 'SOLUSDT', price: String(Number(position.reducePrice) * 0.995) });
  expect(await find(closingOf(position))).toEqual({ instead: '该仓位已被强平' });
  await sendOnce({ ...closingOf(other), key: 'the other one' });
  expect(await find(closingOf(other))).toBe(true);
  const instead = '该仓位已被强平（SOLUSDT）';
  expect(await find(closingAllOf([other, position]))).toEqual({ instead });
});

test('of two positions of one size only the one that was liquidated is told as that', async () => {
  await reloadSymbols('future');
  const desk = deskOf(server.exchange(), accountIn(server.exchange(), {}));
  const twin = { symbol: 'SOLUSDT', buys: true, value: 500, at: 1, isCross: false };
  for (const _ of [1, 2]) openHolding(desk, { ...twin, isSeparate: true });
  const [first, second] = (await now()).filter(({ id }) => !held.some((one) => one.id === id));
  if (!first || !second) throw new Error('no twins');
  expect(first.positionVolume).toBe(second.positionVolume);
  await sendOnce(movingMargin(second, '100'));
  const heardAt = Date.now() - 30_000;
  const closing = [first, second].map((one) => closingOf({ ...one, heardAt }));
  begin('price run', { symbol: 'SOLUSDT', price: String(Number(first.reducePrice) * 0.995) });
  expect((await now()).map(({ id }) => id)).toContain(second.id);
  server.exchange().clock.moveOn(5_000);
  const start = server.exchange().now();
  const time = { start: new Date(start), end: new Date(start + 60_000) };
  expect(await closing[0]?.find.find?.(time)).toEqual({ instead: '该仓位已被强平' });
  await sendOnce(closingOf(second));
  expect(await closing[1]?.find.find?.(time)).toBe(true);
});

test('a position counts as closed by the user if only the opposite one was liquidated', async () => {
  await reloadSymbols('future');
  const desk = deskOf(server.exchange(), accountIn(server.exchange(), {}));
  const twin = { symbol: 'SOLUSDT', value: 500, at: 1, isCross: false, isSeparate: true };
  for (const buys of [true, false]) openHolding(desk, { ...twin, buys });
  const [long, short] = (await now()).filter(({ id }) => !held.some((one) => one.id === id));
  if (!long || !short) throw new Error('no twins');
  expect(long.positionVolume).toBe(short.positionVolume);
  const start = server.exchange().now();
  const time = { start: new Date(start), end: new Date(start + 60_000) };
  begin('price run', { symbol: 'SOLUSDT', price: String(Number(short.reducePrice) * 1.005) });
  expect((await now()).map(({ id }) => id)).not.toContain(short.id);
  await sendOnce(closingOf(long));
  expect(await closingOf(long).find.find?.(time)).toBe(true);
});

test('a closing order that was canceled has closed no position, though its record comes first', async () => {
  await reloadSymbols('future');
  const position = named('SOLUSDT', 'BUY', 1);
  const { contractId, positionType: marginMode, leverageLevel: leverage, id } = position;
  const closing = { contractId, marginMode, leverage, open: false, buy: false, positionId: id };
  const volume = position.positionVolume ?? '';
  const waiting = { ...closing, type: OrderCode.goodTillCancelled, price: '165', volume };
  const placed = await sendOnce({ key: 'waiting', ...placingOf({ ...waiting, orderUnit: 2 }) });
  expect(placed).toMatchObject({ kind: 'placed' });
  const { find } = closingOf({ ...position, heardAt: Date.now() - 30_000 });
  begin('price run', { symbol: 'SOLUSDT', price: String(Number(position.reducePrice) * 0.995) });
  const { fetch } = globalThis;
  let isWritten = false;
  const fetching = vi.spyOn(globalThis, 'fetch').mockImplementation(async (...request) => {
    const answer = await fetch(...request);
    if (isWritten || !String(request[0]).includes('history_order_list')) return answer;
    isWritten = true;
    const { data, ...others } = await answer.json();
    const orderList = data.orderList.filter(
      (one: Sent) => Number(one.type) !== OrderCode.liquidation,
    );
    return Response.json({ ...others, data: { ...data, orderList } });
  });
  onTestFinished(() => fetching.mockRestore());
  const start = server.exchange().now();
  const time = { start: new Date(start), end: new Date(start + 60_000) };
  expect(await find.find?.(time)).toEqual({ instead: '该仓位已被强平' });
});

test.each<[string, string, () => Action<unknown>]>([
  ['closing', 'order/close_all_position', () => closingOf(named('BTCUSDT', 'BUY'))],
  ['margin', 'position/change_position_margin', () => movingMargin(named('BTCUSDT', 'BUY'), '7')],
  [
    'a target',
    'order/condition_create',
    () => settingTargets(named('ETHUSDT', 'BUY'), [stopAt(named('ETHUSDT', 'BUY'), 0.95)]),
  ],
])('a lost answer to %s is looked up, and nothing is sent again', async (_, path, actionOf) => {
  begin('lost answers', { path: `/futures/api/${path}` });
  const action = actionOf();
  expect(await sendOnce({ ...action, key: path })).toMatchObject({ kind: 'placed', data: null });
});

test('does not mistake a stop loss at another price for the requested one', async () => {
  const long = named('ETHUSDT', 'BUY');
  const stopLoss = (part: number) => settingTargets(long, [stopAt(long, part)]);
  await sendOnce(stopLoss(0.9));
  expect(await stopLoss(0.9).find.find?.(anyTime)).toBe(true);
  expect(await stopLoss(0.95).find.find?.(anyTime)).toBe(false);
});

test('margin that an earlier version has moved is found, though it wrote down no volume', async () => {
  const { find, ...action } = movingMargin(named('BTCUSDT', 'BUY'), '7');
  await sendOnce({ ...action, find });
  const before = { ...(find.wanted as object), volume: undefined };
  const written = await lookUpAgain(find.kind, JSON.parse(JSON.stringify(before)));
  expect(await written?.find?.({ start: new Date(0), end: new Date() })).toBe(true);
});

describe('what was there before the tap, or belongs to another position, proves nothing', () => {
  /** In which the record of what leaves now would be made. */
  function fromNow() {
    server.exchange().clock.moveOn(10_000);
    const now = server.exchange().now();
    return { start: new Date(now - 4000), end: new Date(now + 60_000) };
  }
  const targetsAt = (position: WholePosition, stop: number): Target[] => [
    { ...stopAt(position, 1.5), kind: 'takeProfit' },
    stopAt(position, stop),
  ];
  const long = () => named('ETHUSDT', 'BUY');
  const solana = () =>
    held
      .filter((one) => one.symbol === 'SOLUSDT' && one.orderSide === 'BUY')
      .sort((one, other) => Number(other.canCloseVolume) - Number(one.canCloseVolume));
  function partOf(position: WholePosition, volume: string): Action<unknown> {
    const { contractId, positionType: marginMode, leverageLevel: leverage, id } = position;
    const order = { contractId, marginMode, leverage, open: false, buy: false, price: null };
    const request = { ...order, type: OrderCode.market, volume, orderUnit: 2, positionId: id };
    const { path, body, find } = placingOf(request);
    return { key: 'part', path, body, read: anything, find };
  }
  /** As much of the larger position as there is of the smaller one. */
  function partOfOne(): Action<unknown> {
    const [one, other] = solana();
    if (!one || !other) throw new Error('no two positions');
    return partOf(one, other.positionVolume);
  }

  test.each<[string, () => Action<unknown>, () => Action<unknown>]>([
    [
      'the first stop loss, beside a take profit',
      () => settingTargets(long(), targetsAt(long(), 0.9).slice(0, 1)),
      () => settingTargets(long(), targetsAt(long(), 0.9)),
    ],
    [
      'a stop loss that is raised',
      () => settingTargets(long(), targetsAt(long(), 0.9)),
      () => settingTargets(long(), targetsAt(long(), 0.95)),
    ],
  ])('%s', async (_, before, lost) => {
    await sendOnce({ ...before(), isTap: false });
    const time = fromNow();
    expect(await lost().find.find?.(time)).toBe(false);
    await sendOnce({ ...lost(), isTap: false });
    expect(await lost().find.find?.(time)).toBe(true);
  });

  test('part of a position, while another one of the same size is closed', async () => {
    await positionList.reload();
    onTestFinished(positionList.follow(() => {}));
    await vi.waitFor(() => expect(positionList.get()).toHaveLength(held.length));
    const time = fromNow();
    const lost = partOfOne();
    const [, other] = solana();
    if (other) await sendOnce(closingOf(other));
    expect(await lost.find.find?.(time)).toEqual([]);
    expect(await sendOnce(lost)).toMatchObject({ kind: 'placed' });
    expect(await lost.find.find?.(time)).toHaveLength(2);
  });

  test('a half of the margin, where a half of the position has been closed', async () => {
    const position = named('BTCUSDT', 'BUY');
    const lost = movingMargin(position, `-${Number(position.openAmount) / 2}`);
    const half = Math.round(Number(position.positionVolume) / 2);
    await sendOnce({ ...partOf(position, String(half)), isTap: false });
    await expect(lost.find.find?.(fromNow())).rejects.toThrow('the position has changed');
  });
});

test('who wants out of a position may try again while the first answer is looked for', async () => {
  const position = named('BTCUSDT', 'BUY');
  begin('slow gateway', { path: '/futures/api/order/close_all_position', seconds: 60 });
  const first = sendOnce(closingOf(position));
  await new Promise((resolve) => setTimeout(resolve, 1000));
  begin('default');
  expect(await sendOnce(closingOf(position))).toMatchObject({ kind: 'placed' });
  expect((await now()).some(({ id }) => id === position.id)).toBe(false);
  expect(await first).toBeNull();
});

// A price may change while the exchange writes its answer.
test('figures from what was sent are those of the exchange, to the last digit', {
  retry: 2,
}, async () => {
  const { data } = await post('/futures/api/position/get_assets_list', {
    body: {},
    read: (value) => value as Answer,
  });
  const { allPositionList = [], accountList = [] } = data ?? {};
  const holdings = allPositionList.map((sent) => ({
    sent,
    ...holdingOf(readFuturesPosition(sent), contractOf(sent)),
    contractId: Number(sent.contractId),
    markPrice: tryParseDecimal(sent.indexPrice),
  }));
  expect(holdings).toHaveLength(6);
  for (const holding of holdings) {
    const { sent, markPrice } = holding;
    const coin = sent.symbol?.split('-')[1];
    const isCross = sent.positionType === 1;
    const balance = accountList.find(({ symbol }) => symbol === coin)?.accountNormal;
    const together = holdings.filter(
      (one) => one.sent.positionType === 1 && one.sent.symbol?.endsWith(`-${coin}`),
    );
    const profit = unrealisedProfit(holding, markPrice);
    const ratio = isCross
      ? crossMarginRatio(tryParseDecimal(balance), together)
      : isolatedMarginRatio(holding, markPrice);
    expect(profit?.toString()).toBe(sent.unRealizedAmount);
    expect(cutLike(returnOnMargin(profit, holding.margin), sent.returnRate)).toBe(sent.returnRate);
    expect(cutLike(ratio, sent.marginRate)).toBe(sent.marginRate);
  }
});
