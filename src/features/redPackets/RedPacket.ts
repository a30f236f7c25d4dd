import { parseDateTime } from '@/lib/dates';
import { toDecimalOrZero } from '@/lib/decimal';
import {
  decimalOrNull,
  decimalZeroIfMissing,
  flagOrFalse,
  idOrEmpty,
  integer,
  keyInList,
  lenientList,
  orElse,
  record,
  textOrEmpty,
  timeOrZero,
} from '@/lib/read';
import { type PacketKind, type PacketState, packetState } from '@/lib/redPackets';

const numberOrZero = orElse(integer, 0);

const readClaim = record({
  nickname: textOrEmpty,
  receiverIsSelf: flagOrFalse,
  amount: decimalZeroIfMissing,
  claimTime: textOrEmpty,
  claimTimestamp: timeOrZero,
});

/** A packet that the user has sent. The field names are those of the exchange. */
const readSent = record({
  packetId: idOrEmpty,
  /** If it is empty, the packet can't be shared. */
  passphrase: textOrEmpty,
  coinSymbol: textOrEmpty,
  amount: decimalZeroIfMissing,
  claimedAmount: decimalZeroIfMissing,
  refundedAmount: decimalZeroIfMissing,
  count: numberOrZero,
  claimedCount: numberOrZero,
  packetType: numberOrZero,
  packetTypeText: textOrEmpty,
  status: numberOrZero,
  statusText: textOrEmpty,
  createTime: textOrEmpty,
  createTimestamp: timeOrZero,
  expireTimestamp: timeOrZero,
  refundTime: textOrEmpty,
  refundTimestamp: timeOrZero,
  greeting: textOrEmpty,
  claimDetails: lenientList(readClaim),
});

export const readSentPacket = (value: unknown, place: number) => ({ ...readSent(value), place });

export type SentPacket = ReturnType<typeof readSentPacket>;

/** The share that the user has claimed of a packet. */
const readReceived = record({
  passphrase: textOrEmpty,
  senderName: textOrEmpty,
  senderIsSelf: flagOrFalse,
  coinSymbol: textOrEmpty,
  amount: decimalZeroIfMissing,
  claimTime: textOrEmpty,
  claimTimestamp: timeOrZero,
});

export const readReceivedPacket = (value: unknown, place: number) => ({
  ...readReceived(value),
  place,
});

export type ReceivedPacket = ReturnType<typeof readReceivedPacket>;

/**
 * React keys. A sent packet without an ID is identified by its place in the list. A received one is
 * identified by its passphrase, as each user can claim only one share.
 */
export const keyOfSent = ({ packetId, place }: SentPacket) => keyInList(packetId, place);
export const keyOfReceived = ({ passphrase, place }: ReceivedPacket) =>
  keyInList(passphrase, place);

/** The data of a new packet that is needed to share it. */
export const readCreatedPacket = record({
  passphrase: textOrEmpty,
  coinSymbol: textOrEmpty,
  amount: decimalOrNull,
  count: numberOrZero,
  packetType: numberOrZero,
  packetTypeText: textOrEmpty,
  greeting: textOrEmpty,
});

export type CreatedPacket = ReturnType<typeof readCreatedPacket>;

export const KIND_CODES: Readonly<Record<PacketKind, number>> = { lucky: 1, normal: 2 };

/**
 * Returns the time in milliseconds, or null if the exchange has sent none. Prefers `timestamp`,
 * which is more exact than `text`.
 */
export function packetTime(text: string, timestamp: number): number | null {
  if (timestamp > 0) return timestamp;
  const time = parseDateTime(text);
  return Number.isNaN(time) ? null : time;
}

const ALL_CLAIMED = 1;
const EXPIRED = 2;

export const stateOf = (packet: SentPacket, now: number): PacketState =>
  packetState({
    isRefunded:
      packet.refundTime !== '' ||
      packet.refundTimestamp > 0 ||
      toDecimalOrZero(packet.refundedAmount).gt(0),
    isAllClaimed: packet.status === ALL_CLAIMED || packet.claimedCount >= packet.count,
    isExpired:
      packet.status === EXPIRED || (packet.expireTimestamp > 0 && now >= packet.expireTimestamp),
  });
