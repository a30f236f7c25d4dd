import { queryOptions } from '@tanstack/react-query';
import type { Coin } from '@/data/markets';
import { fetchRecords, listOrNone, type RecordSource, recordPages } from '@/data/paging';
import {
  amountText,
  decimalOrNull,
  flagOrFalse,
  integerBetween,
  lenientList,
  orElse,
  record,
  textForm,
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
    coinSymbol: textForm,
    balance: decimalOrNull,
    /** Decimals of an amount; null where those of the coin count. */
    precision: orElse(integerBetween(0, 18), null),
  }),
);

export type PacketCoin = ReturnType<typeof readCoins>[number];

const USUAL_DECIMALS = 6;

export const decimalsOf = (option: PacketCoin | undefined, coin: Coin | undefined): number =>
  option?.precision ?? coin?.showPrecision ?? USUAL_DECIMALS;

/** The coins that can be sent. */
export const packetCoinsQuery = queryOptions({
  queryKey: ['redPackets', 'coins'],
  staleTime: 0,
  queryFn: async ({ signal }) =>
    dataOrThrow(await post(`${ROOT}/available/coins`, { body: {}, read: readCoins, signal })),
});

/** What exactly this much is worth, in USDT. */
export const worthQuery = (coinSymbol: string, amount: string) =>
  queryOptions({
    queryKey: ['redPackets', 'worth', coinSymbol, amount],
    staleTime: 0,
    gcTime: 0,
    queryFn: async ({ signal }) => {
      const read = record({ estimatedUsdtValue: amountText });
      const body = { coinSymbol, amount };
      const answer = await post(`${ROOT}/estimate`, { body, read, signal });
      return dataOrThrow(answer).estimatedUsdtValue;
    },
  });

const readPreview = record({
  creatorName: textOrEmpty,
  greeting: textOrEmpty,
  alreadyClaimed: flagOrFalse,
});

export type PacketPreview = ReturnType<typeof readPreview>;

export const requestPreview = (passphrase: string) =>
  post(`${ROOT}/preview`, { body: { passphrase }, read: readPreview });

export interface SentFilter {
  /** Empty for all coins. */
  readonly coin: string;
  /** 0 for both kinds. */
  readonly kind: number;
}

const wanted = ({ coin, kind }: SentFilter) => ({
  ...(coin && { coinSymbol: coin }),
  ...(kind && { packetType: kind }),
});

const SIZE = 10;
const RECORDS = { path: `${ROOT}/records`, size: SIZE };

const sentSource = (filter: SentFilter): RecordSource<SentPacket> => ({
  ...RECORDS,
  ask: ({ page, size }) => ({
    body: { page, pageSize: size, recordType: 'send', ...wanted(filter) },
  }),
  list: 'sendRecords',
  count: 'sendCount',
  read: readSentPacket,
  arrange: (packets) =>
    packets.toSorted((one, other) => other.createTimestamp - one.createTimestamp),
});

const receivedSource: RecordSource<ReceivedPacket> = {
  ...RECORDS,
  ask: ({ page, size }) => ({ body: { page, pageSize: size, recordType: 'receive' } }),
  list: 'receiveRecords',
  count: 'receiveCount',
  read: readReceivedPacket,
  arrange: (packets) => packets.toSorted((one, other) => other.claimTimestamp - one.claimTimestamp),
};

/** The latest first. */
export const fetchSent = (filter: SentFilter) => fetchRecords(sentSource(filter));
export const fetchReceived = () => fetchRecords(receivedSource);

/** For `invalidateQueries`, after one has been sent or claimed. */
export const packetRecords = { queryKey: ['redPackets', 'records'] };

export const sentPackets = (filter: SentFilter) =>
  recordPages({
    queryKey: [...packetRecords.queryKey, 'sent', filter],
    idOf: keyOfSent,
    ...sentSource(filter),
    unfold: listOrNone('sendRecords'),
  });

export const receivedPackets = recordPages({
  queryKey: [...packetRecords.queryKey, 'received'],
  idOf: keyOfReceived,
  ...receivedSource,
  unfold: listOrNone('receiveRecords'),
});
