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
 * Recipient of a payment to another user. `named` is what the payer entered: a UID, e-mail address
 * or phone number.
 */
export interface Payee {
  readonly account: Account;
  readonly accountType: string;
  readonly named: string;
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
  readonly isProven: boolean;
  readonly to: { readonly target: Target } | { readonly payee: Payee };
  readonly remark: string;
  status: number;
  updatedAt: number;
}

export const outgoingPaymentsOf = defineAccountState('departures', () => [] as OutgoingPayment[]);

const { pending, approved, paying, completed, refused, failed, cancelled } = WITHDRAWAL_STATUS;

/** Statuses of a withdrawal, and after how many seconds it reaches them. */
const COURSES = {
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

type Course = keyof typeof COURSES;
const isCourse = (name: string): name is Course => name in COURSES;

const courseOf = defineExchangeState('withdrawal course', () => ({ name: 'done' as Course }));

export function setWithdrawalResult(exchange: Exchange, options: Record<string, unknown>) {
  const name = optionalText(options, 'end') ?? 'done';
  if (!isCourse(name)) throw badParameter('end');
  courseOf(exchange).name = name;
}

export const referenceOf = ({ id }: OutgoingPayment) => `departure ${id}`;

const placeOf = (account: Account, { coin }: OutgoingPayment) =>
  ({ account, wallet: 'spot', coin }) as const;

const wholeOf = ({ amount, fee }: OutgoingPayment) => amount.plus(fee);

/** Returns the current value in USDT, or 0 for a coin without a price. */
export const worthInDollars = (exchange: Exchange, coin: string, amount: Decimal) =>
  priceInUsdt(exchange.markets, coin, exchange.now())?.times(amount) ?? ZERO;

type Order = Pick<OutgoingPayment, 'coin' | 'amount' | 'fee' | 'isProven' | 'to' | 'remark'>;

const lastId = defineExchangeState('last departure', () => ({ id: 800_000 }));

/**
 * Freezes the amount and the fee. Payments to other users are completed immediately, unless the
 * scenario "withdrawals" keeps them waiting.
 */
export function createOutgoingPayment(
  exchange: Exchange,
  account: Account,
  order: Order,
): OutgoingPayment {
  const now = exchange.now();
  const ids = lastId(exchange);
  const departure: OutgoingPayment = {
    ...order,
    id: ids.id + 1,
    time: now,
    updatedAt: now,
    value: worthInDollars(exchange, order.coin, order.amount.plus(order.fee)),
    status: pending,
  };
  exchange.ledger.freeze(placeOf(account, departure), wholeOf(departure));
  ids.id += 1;
  outgoingPaymentsOf(exchange, account).push(departure);
  goOn(exchange, account, departure);
  return departure;
}

function enter(exchange: Exchange, account: Account, departure: OutgoingPayment, status: number) {
  if (departure.status === status) return;
  const place = placeOf(account, departure);
  if (isRefunded(status)) exchange.ledger.release(place, wholeOf(departure));
  if (status === completed) {
    exchange.ledger.move(...movesOf(account, departure));
    addInboxMessage(exchange, account, 'funds', {
      en: `<p>Your withdrawal of ${departure.amount} ${departure.coin} has been sent.</p>`,
      zh: `<p>您提取的 ${departure.amount} ${departure.coin} 已汇出。</p>`,
    });
  }
  departure.status = status;
  departure.updatedAt = exchange.now();
}

function movesOf(account: Account, departure: OutgoingPayment): Move[] {
  const { to, amount, fee } = departure;
  const shared = { isPayment: true, reference: referenceOf(departure) };
  const out = { ...placeOf(account, departure), ...shared, amount: wholeOf(departure).neg(), fee };
  if ('target' in to) return [{ ...out, from: 'frozen', kind: 'withdrawal' }];
  const into = { ...placeOf(to.payee.account, departure), ...shared, amount };
  return [
    { ...out, from: 'frozen', kind: 'payment out' },
    { ...into, kind: 'payment in' },
  ];
}

/** Returns the status that is due by now, or undefined as long as it stays pending. */
function stageOf(exchange: Exchange, { to, time }: OutgoingPayment): number | undefined {
  const { name } = courseOf(exchange);
  if ('payee' in to) return name === 'waiting' ? undefined : completed;
  const age = (exchange.now() - time) / SECOND;
  return COURSES[name].findLast(([seconds]) => age >= seconds)?.[1];
}

function goOn(exchange: Exchange, account: Account, departure: OutgoingPayment) {
  const { status } = departure;
  const stage = stageOf(exchange, departure);
  if (isRefunded(status) || status === completed || stage === undefined) return;
  enter(exchange, account, departure, stage);
}

/** Gives all pending withdrawals and payments the status that is due by now. */
export function advanceOutgoingPayments(exchange: Exchange) {
  for (const account of exchange.accounts.all()) {
    for (const departure of outgoingPaymentsOf(exchange, account))
      goOn(exchange, account, departure);
  }
}

export function findOutgoingPayment(
  exchange: Exchange,
  account: Account,
  id: string,
  kind: 'target' | 'payee',
): OutgoingPayment {
  const all = outgoingPaymentsOf(exchange, account);
  const departure = all.find((one) => String(one.id) === id && kind in one.to);
  if (!departure) throw refusals.notFound();
  return departure;
}

export function cancelOutgoingPayment(
  exchange: Exchange,
  account: Account,
  departure: OutgoingPayment,
) {
  if (!canBeCancelled(departure.status)) throw refusals.notCancellable();
  enter(exchange, account, departure, cancelled);
}

/** Returns "" until the withdrawal is completed: only then is it on the blockchain. */
export const transactionHashOf = (departure: OutgoingPayment): string =>
  departure.status === completed
    ? createHash('sha256').update(referenceOf(departure)).digest('hex')
    : '';
