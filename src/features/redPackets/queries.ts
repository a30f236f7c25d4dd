/*
 * Talks to the exchange about red packets: the coins that can be sent, the USDT value of an
 * amount, the preview behind a passphrase and the user's records. Each request joins a path under
 * one root with a reader that turns the answer into typed values. Sent and received records come
 * from the same path and differ in `recordType`, field names, reader and sort key. One source per
 * direction holds these differences and serves both the one-off fetch and the paged list, so the
 * two can't drift apart.
 */
import { queryOptions } from '@tanstack/react-query';
import type { Coin } from '@/data/markets';
import { fetchRecords, listOrEmpty, pagedRecordsQuery, type RecordSource } from '@/data/paging';
import {
  decimalOrNull,
  flagOrFalse,
  integerBetween,
  lenientList,
  orElse,
  record,
  scalarText,
  strictDecimalOrZero,
  textOrEmpty,
} from '@/lib/read';
import { dataOrThrow, post } from '@/net/http';
import {
  keyOfReceived,
  keyOfSent,
  type ReceivedPacket,
  readReceivedPacket,
  readSentPacket,
  type SentPacket,
} from './RedPacket';

const ROOT = '/spot/api/red_packet';

const readCoins = lenientList(
  record({
    coinSymbol: scalarText,
    balance: decimalOrNull,
    /** Maximum number of decimals in an amount. If null, the coin's own precision applies. */
    precision: orElse(integerBetween(0, 18), null),
  }),
);

export type PacketCoin = ReturnType<typeof readCoins>[number];

const DEFAULT_DECIMALS = 6;

/**
 * Takes the first value that isn't null or undefined: the packet's own limit, then the coin's
 * displayed precision, then 6. A precision of 0 is kept, because `??` doesn't skip it, and then
 * allows whole amounts only.
 */
export const decimalsOf = (option: PacketCoin | undefined, coin: Coin | undefined): number =>
  option?.precision ?? coin?.showPrecision ?? DEFAULT_DECIMALS;

/** Coins that the user can send in a packet. */
export const packetCoinsQuery = queryOptions({
  queryKey: ['redPackets', 'coins'],
  staleTime: 0,
  queryFn: async ({ signal }) =>
    dataOrThrow(await post(`${ROOT}/available/coins`, { body: {}, read: readCoins, signal })),
});

/** Returns the exact value of an amount, in USDT. */
export const usdtValueQuery = (coinSymbol: string, amount: string) =>
  queryOptions({
    queryKey: ['redPackets', 'worth', coinSymbol, amount],
    staleTime: 0,
    gcTime: 0,
    // Coin and amount are both part of the key, so a new amount never shows the value of the
    // previous one. With `gcTime` 0, an entry is dropped once nothing uses it.
    queryFn: async ({ signal }) => {
      const read = record({ estimatedUsdtValue: strictDecimalOrZero });
      const body = { coinSymbol, amount };
      const response = await post(`${ROOT}/estimate`, { body, read, signal });
      return dataOrThrow(response).estimatedUsdtValue;
    },
  });

const readPreview = record({
  creatorName: textOrEmpty,
  greeting: textOrEmpty,
  alreadyClaimed: flagOrFalse,
});

export type PacketPreview = ReturnType<typeof readPreview>;

/**
 * Returns the response as `post` gives it, without `dataOrThrow`, so the caller has to tell
 * success from failure itself.
 */
export const requestPreview = (passphrase: string) =>
  post(`${ROOT}/preview`, { body: { passphrase }, read: readPreview });

export interface SentFilter {
  /** Empty for all coins. */
  readonly coin: string;
  /** 0 for both kinds. */
  readonly kind: number;
}

/**
 * An empty coin and kind 0 are falsy, and spreading them adds no property. For example, `{ coin:
 * 'BTC', kind: 0 }` becomes `{ coinSymbol: 'BTC' }`, which leaves the kind open.
 */
const filterParams = ({ coin, kind }: SentFilter) => ({
  ...(coin && { coinSymbol: coin }),
  ...(kind && { packetType: kind }),
});

const PAGE_SIZE = 10;
const RECORDS_REQUEST = { path: `${ROOT}/records`, size: PAGE_SIZE };

const sentSource = (filter: SentFilter): RecordSource<SentPacket> => ({
  ...RECORDS_REQUEST,
  request: ({ page, size }) => ({
    body: { page, pageSize: size, recordType: 'send', ...filterParams(filter) },
  }),
  listField: 'sendRecords',
  countField: 'sendCount',
  read: readSentPacket,
  arrange: (packets) =>
    packets.toSorted((one, other) => other.createTimestamp - one.createTimestamp),
});

const receivedSource: RecordSource<ReceivedPacket> = {
  ...RECORDS_REQUEST,
  request: ({ page, size }) => ({ body: { page, pageSize: size, recordType: 'receive' } }),
  listField: 'receiveRecords',
  countField: 'receiveCount',
  read: readReceivedPacket,
  arrange: (packets) => packets.toSorted((one, other) => other.claimTimestamp - one.claimTimestamp),
};

/** Fetches the latest records, newest first. */
export const fetchSentPackets = (filter: SentFilter) => fetchRecords(sentSource(filter));
export const fetchReceivedPackets = () => fetchRecords(receivedSource);

/** Pass this to `invalidateQueries` after a packet was sent or claimed. */
export const packetQueryFilters = { queryKey: ['redPackets', 'records'] };

/**
 * The filter is the last part of the key, so each filter has its own cached list, while
 * `packetQueryFilters` is a prefix of them all and of the received list.
 */
export const sentPacketsQuery = (filter: SentFilter) =>
  pagedRecordsQuery({
    queryKey: [...packetQueryFilters.queryKey, 'sent', filter],
    idOf: keyOfSent,
    ...sentSource(filter),
    unwrap: listOrEmpty('sendRecords'),
  });

export const receivedPacketsQuery = pagedRecordsQuery({
  queryKey: [...packetQueryFilters.queryKey, 'received'],
  idOf: keyOfReceived,
  ...receivedSource,
  unwrap: listOrEmpty('receiveRecords'),
});
