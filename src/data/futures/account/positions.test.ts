import { expect, test } from 'vitest';
import { readFuturesPosition } from './FuturesPosition';
import { countPositions, mergePositions } from './positions';

const positionRecord = (id: number, contractId: number, orderSide: string, fields = {}) => ({
  id,
  contractId,
  contractOtherName: 'BTCUSDT',
  symbol: 'BTC-USDT',
  orderSide,
  positionType: 1,
  leverageLevel: 20,
  positionVolume: 500,
  openAvgPrice: 60000.5,
  reducePrice: 57272,
  ...fields,
});
const OPEN_POSITIONS = [
  readFuturesPosition(positionRecord(1, 12, 'BUY')),
  readFuturesPosition(positionRecord(2, 12, 'SELL')),
  readFuturesPosition(positionRecord(3, 13, 'BUY')),
];
const config = { id: '12', marginCoin: 'USDT' };

test.each([
  [
    'the complete list',
    { contractConfig: config, allPositionList: [positionRecord(4, 12, 'BUY')] },
    ['4'],
  ],
  [
    'a position that was just closed',
    {
      allPositionList: [
        positionRecord(1, 12, 'BUY'),
        positionRecord(2, 12, 'SELL', { positionVolume: 0 }),
      ],
    },
    ['1'],
  ],
  ['a side, but no list of its positions', { contractConfig: config, side: 'BUY' }, ['2', '3']],
  [
    'an empty list for one side',
    { contractConfig: config, side: 'SELL', allPositionList: [] },
    ['1', '3'],
  ],
  [
    'an empty list for one side, and prices of other positions',
    {
      contractConfig: config,
      side: 'BUY',
      allPositionList: [],
      positionRealInfos: [{ positionId: '3', reducePrice: 1 }],
    },
    ['2', '3'],
  ],
  [
    'new prices only',
    { positionRealInfos: [{ positionId: '9', reducePrice: 1 }] },
    ['1', '2', '3'],
  ],
])('updates the open positions after a message with %s', (_, tick, ids) => {
  expect(mergePositions(OPEN_POSITIONS, { tick })?.map(({ id }) => id)).toEqual(ids);
});

test('updates liquidation prices, whether or not the message contains a list of positions', () => {
  const positionRealInfos = [{ positionId: 1, reducePrice: '58000' }, { positionId: 2 }];
  const prices = (tick: object) =>
    mergePositions(OPEN_POSITIONS, { tick })?.map(({ reducePrice }) => reducePrice);
  expect(prices({ positionRealInfos })).toEqual(['58000', '57272', '57272']);
  expect(prices({ positionRealInfos, allPositionList: [positionRecord(1, 12, 'BUY')] })).toEqual([
    '58000',
  ]);
});

test('takes the response to a subscription as the complete list, and ignores messages without changes', () => {
  expect(mergePositions(OPEN_POSITIONS, { eventResp: 'position', tick: {} })).toEqual([]);
  expect(mergePositions(OPEN_POSITIONS, { tick: {} })).toBeNull();
  expect(mergePositions(undefined, { tick: { contractConfig: config, side: 'BUY' } })).toBeNull();
});

test('reads positions from `positionList` too, and leaves out those that hold nothing', () => {
  const ended = { id: '5', orderSide: 'BUY', canCloseVolume: '0' };
  const open = { id: '1234567890123456789', orderSide: 'SELL', openAmount: '12' };
  const tick = { positionList: [ended, open] };
  expect(mergePositions([], { eventResp: 'position', tick })).toMatchObject([
    { id: '1234567890123456789', orderSide: 'SELL', leverageLevel: null, openAvgPrice: null },
  ]);
});

test('hides only the position that cannot be read, but counts it', () => {
  const tick = {
    allPositionList: [positionRecord(1, 12, 'BUY'), positionRecord(2, 12, 'SIDEWAYS')],
  };
  expect(mergePositions([], { eventResp: 'position', tick })).toHaveLength(1);
  expect(countPositions()).toBe(1);
});
