/*
 * Creates a red packet from a request: reads the draft, checks it against the balance and its
 * worth in dollars, has the verification codes checked, and stores the packet with its shares
 * already split. The order matters, because `addPacket` moves the funds and so has to follow the
 * last check that can refuse the request. The shares are fixed at creation, so a later claim just
 * takes the next one without calculating anything.
 */
import { randomBytes } from 'node:crypto';
import type { Decimal } from '@/lib/decimal';
import {
  amountPerShare,
  type CreationProblem,
  deductedAmount,
  findCreationProblem,
  isLargePacket,
  luckyShares,
  type PacketDraft,
} from '@/lib/redPackets';
import type { Account } from '../../accounts';
import type { Exchange } from '../../Exchange';
import {
  badParameter,
  decimalField,
  integerField,
  optionalText,
  textField,
} from '../../http/readBody';
import { refusals } from '../../http/refusals';
import type { SignedInCall } from '../../http/route';
import { amountDecimals } from '../../markets/coins';
import { findCoin } from '../networks/findOpenNetworks';
import { checkVerification } from '../security/verification';
import { checkWithdrawalsNotLocked } from '../withdrawals/lock';
import { worthInDollars } from '../withdrawals/outgoingPayments';
import { addPacket, expiryOf } from './RedPacket';

const MAX_GREETING_LENGTH = 60;
export const KIND_CODES = { lucky: 1, normal: 2 } as const;

/**
 * Holds functions instead of errors, so that an error is created only when it is thrown. Because
 * the record covers `CreationProblem`, a new problem doesn't compile until it has a refusal here.
 */
const REFUSALS: Readonly<Record<CreationProblem, () => Error>> = {
  noAmount: () => badParameter('amount'),
  wrongCount: () => badParameter('count'),
  tooSmall: refusals.packetTooSmall,
  belowMinWorth: refusals.packetTooSmall,
  moreThanAvailable: refusals.insufficientBalance,
  unknownWorth: refusals.notFound,
};

/**
 * Returns a random number below `limit`. The limit is far below 2^256, so the modulo doesn't favour
 * any number.
 */
const randomBelow = (limit: bigint) => BigInt(`0x${randomBytes(32).toString('hex')}`) % limit;

/**
 * Expects a draft that `findCreationProblem` has accepted, as the count is used here without a
 * check. A normal packet with a count of 3 gets three shares, all calculated from the same draft.
 */
export const splitIntoShares = (draft: PacketDraft): Decimal[] =>
  draft.kind === 'lucky'
    ? luckyShares(draft.amount, draft.count, draft.decimals, randomBelow)
    : Array.from({ length: draft.count }, () => amountPerShare(draft));

export const availableSpotBalance = ({ ledger }: Exchange, account: Account, coin: string) =>
  ledger.available({ account, wallet: 'spot', coin });

function readDraft({ exchange, body }: SignedInCall): PacketDraft & { readonly coin: string } {
  const coin = findCoin(exchange, textField(body, 'coinSymbol'));
  if (!coin) throw badParameter('coinSymbol');
  const code = integerField(body, 'packetType');
  if (code !== KIND_CODES.lucky && code !== KIND_CODES.normal) throw badParameter('packetType');
  const amount = decimalField(body, 'amount');
  const decimals = amountDecimals(coin);
  // Refused rather than rounded: for a coin with 2 decimals, 1.23 passes and 1.234 doesn't.
  if (amount.decimalPlaces() > decimals) throw badParameter('amount');
  const kind = code === KIND_CODES.lucky ? 'lucky' : 'normal';
  return { coin: coin.name, kind, amount, count: integerField(body, 'count'), decimals };
}

/** Purpose of the verification codes for a red packet. */
const CODE_PURPOSE = '17';

/** Renames the verification codes: this request has its own names for them. */
const withStandardCodeFields = (call: SignedInCall): SignedInCall => {
  const { emailValidCode: emailCode, smsValidCode: smsCode, ...body } = call.body;
  // The standard names are set after the spread, so they replace fields of the same name that the
  // request may have sent. The original body isn't changed.
  return { ...call, body: { ...body, emailCode, smsCode, googleCode: body.googleValidCode } };
};

export function createPacket(call: SignedInCall) {
  const { exchange, account, body } = call;
  checkWithdrawalsNotLocked(exchange, account);
  const draft = readDraft(call);
  const greeting = optionalText(body, 'greeting') ?? '';
  if (greeting.length > MAX_GREETING_LENGTH) throw badParameter('greeting');
  const worth = worthInDollars(exchange, draft.coin, draft.amount);
  const problem = findCreationProblem(
    draft,
    availableSpotBalance(exchange, account, draft.coin),
    worth,
  );
  if (problem) throw REFUSALS[problem]();
  // The client has to repeat the request with `largeAmountConfirmed` set to exactly `true`; the
  // text "true" isn't enough.
  if (isLargePacket(worth) && body.largeAmountConfirmed !== true) throw refusals.packetTooLarge();
  // Last, so that a refused request doesn't use up the codes.
  checkVerification(withStandardCodeFields(call), { email: CODE_PURPOSE, mobile: CODE_PURPOSE });

  const { coin, kind, count } = draft;
  const newPacket = { sender: account, coin, kind, count, greeting, amount: deductedAmount(draft) };
  // The shares are split before `addPacket` runs, so if splitting throws, nothing has been
  // deducted.
  const packet = addPacket(exchange, { ...newPacket, unclaimedShares: splitIntoShares(draft) });
  return {
    packetId: packet.id,
    passphrase: packet.passphrase,
    shareUrl: '',
    coinSymbol: coin,
    amount: packet.amount.toString(),
    estimatedUsdtValue: worth.toString(),
    count,
    packetType: KIND_CODES[kind],
    packetTypeText: '',
    greeting,
    expireTime: new Date(expiryOf(packet)).toISOString(),
  };
}
