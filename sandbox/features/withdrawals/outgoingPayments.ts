import { createHash } from 'node:crypto';
import { SECOND } from '@/lib/dates';
import type { Decimal } from '@/lib/decimal';
import { canBeCancelled, isRefunded, WITHDRAWAL_STATUS } from '@/lib/withdrawals';
import type { Account } from '../../accounts';
import type { Exchange } from '../../Exchange';
import { badParameter, optionalText } from '../../http/readBody';
import { refusals } from '../../http/refusals';
import type { Move } from '../../ledger/Ledger';
import { priceInUsdt } from '../../ledger/prices';
import { ZERO } from '../../ledger/sumOf';
import { addInboxMessage } from '../messages/messages';
import { defineAccountState, defineExchangeState } from '../state';
import type { Target } from './target';

/**
 * Recipient of a payment to another user. `identifier` is what the payer entered: a UID, email
 * address or phone number.
 */
export interface Payee {
  readonly account: Account;
  readonly accountType: string;
  readonly identifier: string;
}

/** Withdrawal to an outside address, or payment to another user. */
export interface OutgoingPayment {
  readonly id: number;
  readonly time: number;
  readonly coin: string;
  /** Amount that arrives. The account pays the fee on top. */
  readonly amount: Decimal;
  readonly fee: Decimal;
  /** Value of amount and fee in USDT, at the time of the request. */
  readonly value: Decimal;
  readonly wasVerified: boolean;
  readonly to: { readonly target: Target } | { readonly payee: Payee };
  readonly remark: string;
  status: number;
  updatedAt: number;
}

export const outgoingPaymentsOf = defineAccountState(
  'outgoing payments',
  () => [] as OutgoingPayment[],
);

const { pending, approved, paying, completed, refused, failed, cancelled } = WITHDRAWAL_STATUS;

/**
 * For each result that the scenario "withdrawals" can set: the statuses that a withdrawal reaches,
 * and after how many seconds.
 */
const STATUS_TIMES = {
  done: [
    [20, approved],
    [24, paying],
    [32, completed],
  ],
  refused: [[5, refused]],
  failed: [
    [3, approved],
    [6, paying],
    [10, failed],
  ],
  waiting: [],
} as const satisfies Record<string, readonly (readonly [number, number])[]>;

type WithdrawalResult = keyof typeof STATUS_TIMES;
const isWithdrawalResult = (name: string): name is WithdrawalResult => name in STATUS_TIMES;

const withdrawalResultOf = defineExchangeState('withdrawal result', () => ({
  name: 'done' as WithdrawalResult,
}));

export function setWithdrawalResult(exchange: Exchange, options: Record<string, unknown>) {
  const name = optionalText(options, 'end') ?? 'done';
  if (!isWithdrawalResult(name)) throw badParameter('end');
  withdrawalResultOf(exchange).name = name;
}

export const referenceOf = ({ id }: OutgoingPayment) => `outgoing payment ${id}`;

const walletCoinOf = (account: Account, { coin }: OutgoingPayment) =>
  ({ account, wallet: 'spot', coin }) as const;

const amountWithFee = ({ amount, fee }: OutgoingPayment) => amount.plus(fee);

/** Returns the current value in USDT, or 0 for a coin without a price. */
export const worthInDollars = (exchange: Exchange, coin: string, amount: Decimal) =>
  priceInUsdt(exchange.markets, coin, exchange.now())?.times(amount) ?? ZERO;

type NewPayment = Pick<
  OutgoingPayment,
  'coin' | 'amount' | 'fee' | 'wasVerified' | 'to' | 'remark'
>;

const lastId = defineExchangeState('last outgoing payment', () => ({ id: 800_000 }));

/**
 * Freezes the amount and the fee. Payments to other users are completed immediately, unless the
 * scenario "withdrawals" keeps them waiting.
 */
export function createOutgoingPayment(
  exchange: Exchange,
  account: Account,
  newPayment: NewPayment,
): OutgoingPayment {
  const now = exchange.now();
  const last = lastId(exchange);
  const payment: OutgoingPayment = {
    ...newPayment,
    id: last.id + 1,
    time: now,
    updatedAt: now,
    value: worthInDollars(exchange, newPayment.coin, newPayment.amount.plus(newPayment.fee)),
    status: pending,
  };
  exchange.ledger.freeze(walletCoinOf(account, payment), amountWithFee(payment));
  last.id += 1;
  outgoingPaymentsOf(exchange, account).push(payment);
  updateStatus(exchange, account, payment);
  return payment;
}

function setStatus(exchange: Exchange, account: Account, payment: OutgoingPayment, status: number) {
  if (payment.status === status) return;
  const walletCoin = walletCoinOf(account, payment);
  if (isRefunded(status)) exchange.ledger.release(walletCoin, amountWithFee(payment));
  if (status === completed) {
    exchange.ledger.move(...movesOf(account, payment));
    addInboxMessage(exchange, account, 'funds', {
      en: `<p>Your withdrawal of ${payment.amount} ${payment.coin} has been sent.</p>`,
      zh: `<p>您提取的 ${payment.amount} ${payment.coin} 已汇出。</p>`,
    });
  }
  payment.status = status;
  payment.updatedAt = exchange.now();
}

function movesOf(account: Account, payment: OutgoingPayment): Move[] {
  const { to, amount, fee } = payment;
  const shared = { isExcludedFromProfit: true, reference: referenceOf(payment) };
  const outgoing = {
    ...walletCoinOf(account, payment),
    ...shared,
    amount: amountWithFee(payment).neg(),
    fee,
  };
  if ('target' in to) return [{ ...outgoing, from: 'frozen', kind: 'withdrawal' }];
  const incoming = { ...walletCoinOf(to.payee.account, payment), ...shared, amount };
  return [
    { ...outgoing, from: 'frozen', kind: 'payment out' },
    { ...incoming, kind: 'payment in' },
  ];
}

/** Returns the status that is due by now, or undefined while the payment stays pending. */
function dueStatusOf(exchange: Exchange, { to, time }: OutgoingPayment): number | undefined {
  const { name } = withdrawalResultOf(exchange);
  if ('payee' in to) return name === 'waiting' ? undefined : completed;
  const age = (exchange.now() - time) / SECOND;
  return STATUS_TIMES[name].findLast(([seconds]) => age >= seconds)?.[1];
}

function updateStatus(exchange: Exchange, account: Account, payment: OutgoingPayment) {
  const { status } = payment;
  const dueStatus = dueStatusOf(exchange, payment);
  if (isRefunded(status) || status === completed || dueStatus === undefined) return;
  setStatus(exchange, account, payment, dueStatus);
}

/** Gives all pending withdrawals and payments the status that is due by now. */
export function advanceOutgoingPayments(exchange: Exchange) {
  for (const account of exchange.accounts.all()) {
    for (const payment of outgoingPaymentsOf(exchange, account))
      updateStatus(exchange, account, payment);
  }
}

export function findOutgoingPayment(
  exchange: Exchange,
  account: Account,
  id: string,
  kind: 'target' | 'payee',
): OutgoingPayment {
  const all = outgoingPaymentsOf(exchange, account);
  const payment = all.find(({ id: otherId, to }) => String(otherId) === id && kind in to);
  if (!payment) throw refusals.notFound();
  return payment;
}

export function cancelOutgoingPayment(
  exchange: Exchange,
  account: Account,
  payment: OutgoingPayment,
) {
  if (!canBeCancelled(payment.status)) throw refusals.notCancellable();
  setStatus(exchange, account, payment, cancelled);
}

/** Returns "" until the withdrawal is completed: only then is it on the blockchain. */
export const transactionHashOf = (payment: OutgoingPayment): string =>
  payment.status === completed
    ? createHash('sha256').update(referenceOf(payment)).digest('hex')
    : '';
