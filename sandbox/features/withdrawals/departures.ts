import { createHash } from 'node:crypto';
import { SECOND } from '@/lib/dates';
import type { Decimal } from '@/lib/decimal';
import { canBeCancelled, isGivenBack, WITHDRAWAL_STATUS } from '@/lib/withdrawals';
import type { Account } from '../../accounts';
import type { Exchange } from '../../Exchange';
import { badParameter, optionalText } from '../../http/readBody';
import { refusals } from '../../http/refusals';
import type { Move } from '../../ledger/Ledger';
import { priceInDollars } from '../../ledger/prices';
import { ZERO } from '../../ledger/sumOf';
import { writeTo } from '../messages/messages';
import { accountState, exchangeState } from '../state';
import type { Target } from './target';

/** Another user, as the payer has named them. */
export interface Payee {
  readonly account: Account;
  readonly accountType: string;
  readonly named: string;
}

/** Money that leaves an account: to an outside address, or to another user. */
export interface Departure {
  readonly id: number;
  readonly time: number;
  readonly coin: string;
  /** What arrives; the account pays that and the fee. */
  readonly amount: Decimal;
  readonly fee: Decimal;
  /** In USDT when it was sent. */
  readonly value: Decimal;
  readonly isProven: boolean;
  readonly to: { readonly target: Target } | { readonly payee: Payee };
  readonly remark: string;
  status: number;
  updatedAt: number;
}

export const departuresOf = accountState('departures', () => [] as Departure[]);

const { pending, approved, paying, completed, refused, failed, cancelled } = WITHDRAWAL_STATUS;

/** How withdrawals go on, and how many seconds after they were sent. */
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

const courseOf = exchangeState('withdrawal course', () => ({ name: 'done' as Course }));

export function setCourse(exchange: Exchange, options: Record<string, unknown>) {
  const name = optionalText(options, 'end') ?? 'done';
  if (!isCourse(name)) throw badParameter('end');
  courseOf(exchange).name = name;
}

export const referenceOf = ({ id }: Departure) => `departure ${id}`;

const placeOf = (account: Account, { coin }: Departure) =>
  ({ account, wallet: 'spot', coin }) as const;

const wholeOf = ({ amount, fee }: Departure) => amount.plus(fee);

/** What it is worth now; a coin without a price counts as nothing. */
export const worthInDollars = (exchange: Exchange, coin: string, amount: Decimal) =>
  priceInDollars(exchange.markets, coin, exchange.now())?.times(amount) ?? ZERO;

type Order = Pick<Departure, 'coin' | 'amount' | 'fee' | 'isProven' | 'to' | 'remark'>;

const lastId = exchangeState('last departure', () => ({ id: 800_000 }));

/** Freezes all of it. Payments to users then arrive at once. */
export function depart(exchange: Exchange, account: Account, order: Order): Departure {
  const now = exchange.now();
  const ids = lastId(exchange);
  const departure: Departure = {
    ...order,
    id: ids.id + 1,
    time: now,
    updatedAt: now,
    value: worthInDollars(exchange, order.coin, order.amount.plus(order.fee)),
    status: pending,
  };
  exchange.ledger.freeze(placeOf(account, departure), wholeOf(departure));
  ids.id += 1;
  departuresOf(exchange, account).push(departure);
  goOn(exchange, account, departure);
  return departure;
}

function enter(exchange: Exchange, account: Account, departure: Departure, status: number) {
  if (departure.status === status) return;
  const place = placeOf(account, departure);
  if (isGivenBack(status)) exchange.ledger.release(place, wholeOf(departure));
  if (status === completed) {
    exchange.ledger.move(...movesOf(account, departure));
    writeTo(exchange, account, 'funds', {
      en: `<p>Your withdrawal of ${departure.amount} ${departure.coin} has been sent.</p>`,
      zh: `<p>您提取的 ${departure.amount} ${departure.coin} 已汇出。</p>`,
    });
  }
  departure.status = status;
  departure.updatedAt = exchange.now();
}

function movesOf(account: Account, departure: Departure): Move[] {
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

/** Where it is by now; undefined while nothing has happened yet. */
function stageOf(exchange: Exchange, { to, time }: Departure): number | undefined {
  const { name } = courseOf(exchange);
  if ('payee' in to) return name === 'waiting' ? undefined : completed;
  const age = (exchange.now() - time) / SECOND;
  return COURSES[name].findLast(([seconds]) => age >= seconds)?.[1];
}

function goOn(exchange: Exchange, account: Account, departure: Departure) {
  const { status } = departure;
  const stage = stageOf(exchange, departure);
  if (isGivenBack(status) || status === completed || stage === undefined) return;
  enter(exchange, account, departure, stage);
}

/** What is under way goes its course. */
export function moveDepartures(exchange: Exchange) {
  for (const account of exchange.accounts.all()) {
    for (const departure of departuresOf(exchange, account)) goOn(exchange, account, departure);
  }
}

export function findDeparture(
  exchange: Exchange,
  account: Account,
  id: string,
  kind: 'target' | 'payee',
): Departure {
  const all = departuresOf(exchange, account);
  const departure = all.find((one) => String(one.id) === id && kind in one.to);
  if (!departure) throw refusals.notFound();
  return departure;
}

export function cancelDeparture(exchange: Exchange, account: Account, departure: Departure) {
  if (!canBeCancelled(departure.status)) throw refusals.notCancellable();
  enter(exchange, account, departure, cancelled);
}

/** Only what is done has been written into the network's ledger. */
export const hashOf = (departure: Departure): string =>
  departure.status === completed
    ? createHash('sha256').update(referenceOf(departure)).digest('hex')
    : '';
