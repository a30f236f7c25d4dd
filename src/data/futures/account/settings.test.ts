import { QueryClient, QueryObserver } from '@tanstack/react-query';
import { expect, test, vi } from 'vitest';
import type { MarketSymbol } from '@/data/markets';
import { readContract } from '@/data/markets/symbols/symbolRecords';
import { publishSymbols } from '@/data/markets/symbols/symbolTables';
import { configReader, type FuturesUserConfig, positionLimitOf } from './FuturesUserConfig';
import { applySettingEvent } from './settingEvents';
import { futuresQueries } from './settingsQueries';

const contract = { symbol: 'BTCUSDT', record: { maxLever: 100 } } as MarketSymbol<'future'>;
const settingsRecord = {
  marginModel: 1,
  mergeSplitFlag: 1,
  positionModel: 2,
  nowLevel: 20,
  sellNowLevel: 10,
  minLevel: 1,
  maxLevel: 125,
  leverCeiling: { '10': '500', '25': '200.5', '125': '0.5' },
  expireTime: 14,
};
const read = (fields: object) => configReader(contract)({ ...settingsRecord, ...fields });

test('keeps the leverage within the limits of the contract', () => {
  expect(read({ nowLevel: 125 })).toMatchObject({ maxLevel: 100, nowLevel: 100, sellNowLevel: 10 });
  const contractWithMin = { ...contract, record: { ...contract.record, minLever: 5 } };
  expect(
    configReader(contractWithMin)({ ...settingsRecord, nowLevel: 2, minLevel: null }),
  ).toMatchObject({
    minLevel: 5,
    nowLevel: 5,
  });
  expect(read({ sellNowLevel: 0 })).toMatchObject({ sellNowLevel: 20 });
  expect(read({ sellNowLevel: undefined, maxLevel: undefined })).toMatchObject({
    sellNowLevel: 20,
    maxLevel: 100,
  });
});

test.each([
  [{ maxLevel: 0 }, 0, 30],
  [{ maxLevel: 50 }, 0, 50],
  [{ maxLevel: 0 }, 100, 100],
])(
  'given the settings %j and a contract maximum of %d, limits the leverage to %d',
  (bounds, maxLever, expected) => {
    const multiplier = '0.001';
    const record = readContract({
      id: 1,
      symbol: 'BTCUSDT',
      base: 'BTC',
      quote: 'USDT',
      multiplier,
      maxLever,
    });
    const readSettings = configReader({ ...contract, record });
    expect(readSettings({ ...settingsRecord, ...bounds, nowLevel: 125 })).toMatchObject({
      nowLevel: expected,
    });
  },
);

test('assumes merged positions if the exchange sends no split mode', () => {
  expect(read({ mergeSplitFlag: undefined }).mergeSplitFlag).toBe('merged');
});

test('rejects settings without leverage or margin mode', () => {
  expect(() => read({ nowLevel: undefined })).toThrow();
  expect(() => read({ marginModel: undefined })).toThrow();
  expect(() => configReader(contract)({})).toThrow();
});

test('limits a position to the maximum for the next higher leverage that the exchange lists', () => {
  expect(positionLimitOf(read({}), 'long')?.toString()).toBe('200.5');
  expect(positionLimitOf(read({}), 'short')?.toString()).toBe('500');
  expect(positionLimitOf(read({ leverCeiling: {} }), 'long')).toBeNull();
  const withInvalidLimit = { leverCeiling: { ...settingsRecord.leverCeiling, '10': 'many' } };
  expect(positionLimitOf(read(withInvalidLimit), 'long')?.toString()).toBe('200.5');
  expect(positionLimitOf(read({ leverCeiling: { '125': null } }), 'long')).toBeNull();
});

test.each([
  ['the margin mode', { symbol: 'BTCUSDT', event: 1, value: 2 }, { marginModel: 'isolated' }, {}],
  [
    'the common leverage of both sides',
    { symbol: 'E_BTCUSDT', event: 2, value: 25, sellNowLevel: 0 },
    { nowLevel: 25, sellNowLevel: 25 },
    {},
  ],
  [
    'the leverage of each side',
    { symbol: 'BTCUSDT', event: 2, value: 25, sellNowLevel: 5 },
    { nowLevel: 25, sellNowLevel: 5 },
    {},
  ],
  [
    'the position mode',
    { symbol: '', event: 3, value: 1 },
    { positionModel: 'oneWay' },
    { positionModel: 'oneWay' },
  ],
  ['the validity of orders', { event: 4, value: 7 }, { expireTime: 7 }, { expireTime: 7 }],
  [
    'separate positions',
    { symbol: 'BTCUSDT', event: 6, value: 2 },
    { mergeSplitFlag: 'separate' },
    {},
  ],
  ['a contract of another type', { symbol: 'S_BTCUSDT', event: 2, value: 25 }, {}, {}],
  [
    'a contract of the same type',
    { symbol: 'S_ETHUSDT', event: 2, value: 25 },
    {},
    { nowLevel: 25, sellNowLevel: 25 },
  ],
  ['an unknown setting', { symbol: 'BTCUSDT', event: 9, value: 2 }, {}, {}],
])(
  'changes only the affected settings after an event about %s',
  (_, event, btcChanges, ethChanges) => {
    const contractOfOtherType = { ...contract, symbol: 'ETHUSDT', record: { contractType: 'S' } };
    publishSymbols('future', [contract, contractOfOtherType as MarketSymbol<'future'>], ['USDT']);
    const client = new QueryClient();
    const config = read({});
    for (const symbol of ['BTCUSDT', 'ETHUSDT'])
      client.setQueryData(['futuresConfig', symbol], config);
    applySettingEvent(client, event);
    const cachedConfigOf = (symbol: string) =>
      client.getQueryData<FuturesUserConfig>(['futuresConfig', symbol]);
    expect(cachedConfigOf('BTCUSDT')).toEqual({ ...config, ...btcChanges });
    expect(cachedConfigOf('ETHUSDT')).toEqual({ ...config, ...ethChanges });
  },
);

test.each([
  ['an outdated response', true],
  ['the first response', false],
])('keeps the leverage set on another device when %s arrives late', async (_, isLoaded) => {
  publishSymbols('future', [contract], ['USDT']);
  const client = new QueryClient();
  const config = read({});
  const { queryKey } = futuresQueries.config(contract);
  if (isLoaded) client.setQueryData(queryKey, config);
  const responses: ((config: FuturesUserConfig) => void)[] = [];
  const queryFn = () => new Promise<FuturesUserConfig>((resolve) => responses.push(resolve));
  const stop = new QueryObserver(client, { queryKey, queryFn }).subscribe(() => {});
  await vi.waitFor(() => expect(responses).toHaveLength(1));
  applySettingEvent(client, { symbol: 'BTCUSDT', event: 2, value: 25 });
  responses[0]?.(config);
  await vi.waitFor(() => expect(responses).toHaveLength(2));
  if (!isLoaded) responses[1]?.({ ...config, nowLevel: 25 });
  await vi.waitFor(() => expect(client.getQueryData(queryKey)).toMatchObject({ nowLevel: 25 }));
  stop();
});

test('keeps the leverage set on another device while the exchange still returns the old one', async () => {
  publishSymbols('future', [contract], ['USDT']);
  const client = new QueryClient();
  const { queryKey } = futuresQueries.config(contract);
  const queryFn = async () => read({});
  const stop = new QueryObserver(client, { queryKey, queryFn }).subscribe(() => {});
  await vi.waitFor(() => expect(client.getQueryData(queryKey)).toBeDefined());
  applySettingEvent(client, { symbol: 'BTCUSDT', event: 2, value: 25 });
  await new Promise((resolve) => setTimeout(resolve, 50));
  expect(client.getQueryData(queryKey)).toMatchObject({ nowLevel: 25 });
  stop();
});

test('keeps a newly chosen position unit when an older response arrives late', async () => {
  const client = new QueryClient();
  const { positionUnit } = futuresQueries;
  const fetched = client.fetchQuery({ ...positionUnit, queryFn: async () => 'base' as const });
  applySettingEvent(client, { event: 5, value: 1 });
  expect(await fetched).toBe('quote');
  expect(client.getQueryData(positionUnit.queryKey)).toBe('quote');
});
