import { expect, test } from 'vitest';
import {
  adjustMarginAction,
  type CompletePosition,
  type FuturesPosition,
} from '@/data/futures/account';
import type { MarketSymbol } from '@/data/markets';
import { publishSymbols } from '@/data/markets/symbols/symbolTables';
import { type Action, comparedText, restoreLookUp } from '@/data/sending';
import { initKvStore } from '@/platform/storage';
import { cancelAllFuturesOrdersAction, cancelFuturesOrderAction } from './cancelOrderActions';
import { changeFuturesOrderAction } from './changeFuturesOrderAction';
import { closePositionAction } from './closePositionActions';
import { readFuturesOrder } from './FuturesOrder';
import type { FuturesOrderRequest } from './FuturesOrderRequest';
import { readFuturesTriggerOrder } from './FuturesTriggerOrder';
import { placeFuturesOrderAction } from './placeFuturesOrderAction';
import {
  addOrderTargetsAction,
  removeOrderTargetsAction,
  setTargetsAction,
  setTrailingStopAction,
  type Target,
} from './targetActions';

await initKvStore();
const contract = { symbol: 'BTCUSDT', base: 'BTC', quote: 'USDT', multiplier: '0.0001' };
publishSymbols('future', [{ ...contract, record: { id: 1 } } as MarketSymbol<'future'>], ['USDT']);

const ORDER: FuturesOrderRequest = {
  contractId: 1,
  marginMode: 'cross',
  leverage: 20,
  open: true,
  buy: true,
  type: 1,
  price: '80000',
  volume: '124',
};
const AT_MARKET = { type: 2, price: null } as const;

const position = {
  id: '7',
  contractId: 1,
  symbol: 'BTCUSDT',
  orderSide: 'BUY',
  mergeSplitMode: 'merged',
  positionVolume: '4000',
  marginCoin: 'USDT',
} as FuturesPosition as CompletePosition;

const target = (kind: Target['kind'], triggerPrice: string, isForPart = false): Target => ({
  kind,
  triggerPrice,
  basis: 'latest',
  price: null,
  volume: '100',
  isForPart,
});

const orderRecord = {
  id: 3,
  contractId: 1,
  symbol: 'BTC-USDT',
  side: 'SELL',
  price: 82000,
  volume: 124,
};
const order = readFuturesOrder(orderRecord);
const triggerOrder = (changes: object) =>
  readFuturesTriggerOrder({ ...orderRecord, triggerOrderId: 4, triggerPrice: '79500', ...changes });

test.each([
  [placeFuturesOrderAction(ORDER), '以 80,000 买入 0.0124 BTC（合约、BTCUSDT）'],
  [
    placeFuturesOrderAction({ ...ORDER, ...AT_MARKET, volume: '500' }),
    '市价买入 500 USDT 的 BTC（合约、BTCUSDT）',
  ],
  [
    placeFuturesOrderAction({
      ...ORDER,
      ...AT_MARKET,
      volume: '500',
      contracts: '100',
      takeProfit: null,
    }),
    '市价买入 0.01 BTC（合约、BTCUSDT、无止盈止损）',
  ],
  [
    placeFuturesOrderAction({ ...ORDER, takeProfit: '82000', stopLoss: '78000' }),
    '以 80,000 买入 0.0124 BTC（合约、BTCUSDT、止盈 82,000、止损 78,000）',
  ],
  [
    placeFuturesOrderAction({ ...ORDER, stopLoss: '78000', targetVolume: 62 }),
    '以 80,000 买入 0.0124 BTC（合约、BTCUSDT、0.0062 BTC：止损 78,000）',
  ],
  [
    placeFuturesOrderAction({ ...ORDER, stopLoss: '78000', targetVolume: 124 }),
    '以 80,000 买入 0.0124 BTC（合约、BTCUSDT、止损 78,000）',
  ],
  [
    placeFuturesOrderAction({ ...ORDER, ...AT_MARKET, open: false, buy: false }),
    '市价卖出 0.0124 BTC（平多、BTCUSDT）',
  ],
  [
    placeFuturesOrderAction({ ...ORDER, triggerPrice: '79500.50' }),
    '以 80,000 买入 0.0124 BTC（合约、BTCUSDT、触发价 79,500.5）',
  ],
  [
    changeFuturesOrderAction(order, { price: '79000', triggerPrice: null, volume: '50' }),
    '修改委托 BTCUSDT（以 79,000 卖出 0.005 BTC）',
  ],
  [cancelFuturesOrderAction(order), '撤销委托 BTCUSDT（以 82,000 卖出 0.0124 BTC）'],
  [
    cancelFuturesOrderAction(triggerOrder({ triggerType: 2 })),
    '撤销止盈止损 BTCUSDT（止盈 79,500）',
  ],
  [
    cancelFuturesOrderAction(
      triggerOrder({ triggerType: 6, trailCallbackType: 1, trailCallbackRatio: 0.015 }),
    ),
    '撤销止盈止损 BTCUSDT（移动止盈止损 1.5%）',
  ],
  [
    cancelFuturesOrderAction(
      triggerOrder({ triggerType: 3, type: 2, price: 0, open: 'OPEN', volume: 500 }),
    ),
    '撤销委托 BTCUSDT（市价卖出 500 USDT 的 BTC、触发价 79,500）',
  ],
  [
    cancelFuturesOrderAction(triggerOrder({ triggerType: 3, type: 1, price: 0, open: 'OPEN' })),
    '撤销委托 BTCUSDT（市价卖出 0.0124 BTC、触发价 79,500）',
  ],
  [cancelAllFuturesOrdersAction(1), '撤销委托（BTCUSDT）'],
  [cancelAllFuturesOrdersAction(), '撤销委托'],
  [setTargetsAction(position, [target('stopLoss', '78000')]), '止损 78,000 BTCUSDT'],
  [
    setTargetsAction(position, [
      target('takeProfit', '82000', true),
      target('stopLoss', '78000', true),
    ]),
    '止盈 82,000、止损 78,000 BTCUSDT（0.01 BTC）',
  ],
  [
    setTargetsAction(position, [
      target('takeProfit', '82000', true),
      { ...target('stopLoss', '78000', true), volume: '4000' },
    ]),
    '止盈 82,000、止损 78,000 BTCUSDT（0.01 BTC、0.4 BTC）',
  ],
  [
    setTrailingStopAction(position, { type: 'ratio', distance: '0.015', volume: '4000' }),
    '移动止盈止损 1.5% BTCUSDT（0.4 BTC）',
  ],
  [
    setTargetsAction({ ...position, mergeSplitMode: 'separate' }, [target('stopLoss', '78000')]),
    '止损 78,000 BTCUSDT（0.4 BTC 的仓位）',
  ],
  [
    adjustMarginAction({ ...position, mergeSplitMode: 'separate' }, '100'),
    '增加保证金 BTCUSDT（100 USDT、0.4 BTC 的仓位）',
  ],
  [addOrderTargetsAction(order, [target('takeProfit', '88000')]), '止盈 88,000 BTCUSDT'],
  [
    addOrderTargetsAction(order, [{ ...target('stopLoss', '78000'), basis: 'mark' }]),
    '止损 78,000 BTCUSDT（标记价格）',
  ],
  [removeOrderTargetsAction(order, ['stopLoss']), '撤销止盈止损 BTCUSDT（止损）'],
  [closePositionAction(position), '平多 BTCUSDT（0.4 BTC）'],
  [adjustMarginAction(position, '-100.50'), '减少保证金 BTCUSDT（100.5 USDT）'],
])('names the values of an action in its title: $1', async ({ lookUp }, title) => {
  expect(lookUp.title()).toBe(title);
  // Earlier app versions stored the attempt without `shown`.
  const restoredLookUp = await restoreLookUp(lookUp.kind, JSON.parse(comparedText(lookUp.wanted)));
  expect(restoredLookUp?.title()).toMatch(/^[^（）]+(（[^（）]+）)?$/);
  expect(restoredLookUp?.title()).not.toMatch(/undefined|null|NaN|无止盈止损/);
});

test('shows in the title whatever an earlier app version has stored', async () => {
  const titleOf = async ({ lookUp }: Pick<Action<unknown>, 'lookUp'>, shown: unknown) =>
    (await restoreLookUp(lookUp.kind, { ...(lookUp.wanted as object), shown }))?.title();
  expect(await titleOf(placeFuturesOrderAction(ORDER), { amount: '0.0124', coin: 'BTC' })).toBe(
    '以 80,000 买入 0.0124 BTC（合约、BTCUSDT）',
  );
  expect(await titleOf(adjustMarginAction(position, '100'), 'USDT')).toBe(
    '增加保证金 BTCUSDT（100 USDT）',
  );
});
