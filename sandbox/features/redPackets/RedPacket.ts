import { randomBytes } from 'node:crypto';
import { DAY } from '@/lib/dates';
import type { Decimal } from '@/lib/decimal';
import type { PacketKind } from '@/lib/redPackets';
import type { Account } from '../../accounts';
import type { Exchange } from '../../Exchange';
import { sumOf } from '../../ledger/sumOf';
import { defineExchangeState } from '../state';

interface Claim {
  readonly account: Account;
  readonly amount: Decimal;
  readonly time: number;
}

export interface RedPacket {
  readonly id: number;
  readonly sender: Account;
  readonly coin: string;
  readonly kind: PacketKind;
  /** Amount that was deducted from the sender's account. */
  readonly amount: Decimal;
  readonly count: number;
  readonly greeting: string;
  readonly passphrase: string;
  readonly time: number;
  readonly claims: Claim[];
  /** Shares that nobody has claimed yet. The next claim gets the first one. */
  readonly unclaimedShares: Decimal[];
  refund: { readonly time: number; readonly amount: Decimal } | null;
}

export const packetsOf = defineExchangeState('red packets', () => ({
  lastId: 90_000,
  byPassphrase: new Map<string, RedPacket>(),
}));

const CHARACTERS = 'ABCDEFGHJKLMNPQRSTUVWXYZ23456789';

/** Generates 60 random bits as text, without characters that look alike. */
const newPassphrase = () =>
  Array.from(randomBytes(12), (byte) => CHARACTERS[byte % CHARACTERS.length]).join('');

type NewPacket = Pick<
  RedPacket,
  'sender' | 'coin' | 'kind' | 'amount' | 'count' | 'greeting' | 'unclaimedShares'
>;

const spotPayment = { wallet: 'spot', isExcludedFromProfit: true } as const;

const referenceOf = ({ id }: RedPacket) => ({ reference: `red packet ${id}` });

/** Deducts the amount from the sender's account, and stores the packet. */
export function addPacket(
  exchange: Exchange,
  newPacket: NewPacket,
  time = exchange.now(),
): RedPacket {
  const packets = packetsOf(exchange);
  packets.lastId += 1;
  const passphrase = newPassphrase();
  const packet = { ...newPacket, id: packets.lastId, passphrase, time, claims: [], refund: null };
  const { sender: account, coin, amount } = newPacket;
  const payment = { ...spotPayment, ...referenceOf(packet), account, coin, time };
  exchange.ledger.move({ ...payment, amount: amount.neg(), kind: 'red packet' });
  packets.byPassphrase.set(passphrase, packet);
  return packet;
}

/** Pays the next share to the account. Returns undefined if no share is left. */
export function claimShare(
  exchange: Exchange,
  packet: RedPacket,
  account: Account,
  time = exchange.now(),
): Claim | undefined {
  const [amount] = packet.unclaimedShares;
  if (!amount) return undefined;
  const payment = { ...spotPayment, ...referenceOf(packet), account, coin: packet.coin, time };
  exchange.ledger.move({ ...payment, amount, kind: 'red packet claim' });
  packet.unclaimedShares.shift();
  const claim = { account, amount, time };
  packet.claims.push(claim);
  return claim;
}

export const expiryOf = ({ time }: RedPacket) => time + DAY;

/** Returns the unclaimed shares of expired red packets to their senders. */
export function refundExpired(exchange: Exchange) {
  const now = exchange.now();
  for (const packet of packetsOf(exchange).byPassphrase.values()) {
    if (packet.refund || packet.unclaimedShares.length === 0 || expiryOf(packet) > now) continue;
    const amount = sumOf(packet.unclaimedShares, (share) => share);
    const { sender: account, coin } = packet;
    const payment = { ...spotPayment, ...referenceOf(packet), account, coin };
    exchange.ledger.move({ ...payment, amount, kind: 'red packet refund' });
    packet.unclaimedShares.length = 0;
    packet.refund = { time: now, amount };
  }
}
