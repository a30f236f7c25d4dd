import { keepPreviousData, queryOptions } from '@tanstack/react-query';
import { pagedQuery, readPage } from '@/data/paging';
import {
  decimalOrNull,
  decimalText,
  flagOrFalse,
  integerBetween,
  lenientList,
  optional,
  record,
  textForm,
  textOrEmpty,
} from '@/lib/read';
import { dataOrThrow, post } from '@/net/http';
import {
  type ReceivedPacket,
  readPacketPage,
  readReceivedPacket,
  readSentPacket,
  type SentPacket,
} from './RedPacket';

const ROOT = '/spot/api/red_packet';
const SIZE = 10;

const readCoins = lenientList(
  record({
    coinSymbol: textForm,
    balance: decimalOrNull,
    precision: optional(integerBetween(0, 18)),
  }),
);

export type PacketCoin = ReturnType<typeof readCoins>[number];

/** The coins that can be sent. */
export const packetCoinsQuery = queryOptions({
  queryKey: ['redPackets', 'coins'],
  staleTime: 0,
  queryFn: async ({ signal }) =>
    dataOrThrow(await post(`${ROOT}/available/coins`, { body: {}, read: readCoins, signal }), []),
});

/** What exactly this much is worth, in USDT. */
export const worthQuery = (coinSymbol: string, amount: string) =>
  queryOptions({
    queryKey: ['redPackets', 'worth', coinSymbol, amount],
    staleTime: 0,
    gcTime: 0,
    queryFn: async ({ signal }) => {
      const read = record({ estimatedUsdtValue: decimalText });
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

async function fetchRecords(body: object, signal?: AbortSignal) {
  const request = { body, read: readPacketPage, ...(signal && { signal }) };
  return dataOrThrow(await post(`${ROOT}/records`, request));
}

const wanted = ({ coin, kind }: SentFilter) => ({
  ...(coin && { coinSymbol: coin }),
  ...(kind && { packetType: kind }),
});

/** The latest first. */
export async function fetchSent(filter: SentFilter, page = 1, signal?: AbortSignal) {
  const body = { page, pageSize: SIZE, recordType: 'send', ...wanted(filter) };
  const { sendRecords, sendCount } = await fetchRecords(body, signal);
  const total = sendCount > 0 ? { total: sendCount } : {};
  const { items, nextPage } = readPage(sendRecords, readSentPacket, { page, size: SIZE, ...total });
  return {
    items: items.toSorted((one, other) => other.createTimestamp - one.createTimestamp),
    nextPage,
  };
}

export async function fetchReceived(page = 1, signal?: AbortSignal) {
  const body = { page, pageSize: SIZE, recordType: 'receive' };
  const { receiveRecords, receiveCount } = await fetchRecords(body, signal);
  const total = receiveCount > 0 ? { total: receiveCount } : {};
  const place = { page, size: SIZE, ...total };
  const { items, nextPage } = readPage(receiveRecords, readReceivedPacket, place);
  return {
    items: items.toSorted((one, other) => other.claimTimestamp - one.claimTimestamp),
    nextPage,
  };
}

/** For `invalidateQueries`, after one has been sent or claimed. */
export const packetRecords = { queryKey: ['redPackets', 'records'] };

export const sentPackets = (filter: SentFilter) =>
  pagedQuery({
    queryKey: [...packetRecords.queryKey, 'sent', filter],
    firstPage: 1,
    idOf: ({ packetId }: SentPacket) => packetId,
    staleTime: 0,
    load: (page, signal) => fetchSent(filter, page, signal),
  });

/** One account has one share of a packet. */
export const receivedPackets = pagedQuery({
  queryKey: [...packetRecords.queryKey, 'received'],
  firstPage: 1,
  idOf: ({ passphrase }: ReceivedPacket) => passphrase,
  staleTime: 0,
  load: fetchReceived,
});

/** How many there are of both; of those sent, how many the filter lets through. */
export const packetCountsQuery = (filter: SentFilter) =>
  queryOptions({
    queryKey: [...packetRecords.queryKey, 'counts', filter],
    staleTime: 0,
    queryFn: async ({ signal }) => {
      const first = { page: 1, pageSize: SIZE };
      const [{ receiveCount }, { sendCount }] = await Promise.all([
        fetchRecords({ ...first, recordType: 'receive' }, signal),
        fetchRecords({ ...first, recordType: 'send', ...wanted(filter) }, signal),
      ]);
      return { receiveCount, sendCount };
    },
    placeholderData: keepPreviousData,
  });
