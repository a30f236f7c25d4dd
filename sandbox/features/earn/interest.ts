import { DAY } from '@/lib/dates';
import { minDecimal } from '@/lib/decimal';
import { dayInterest, termInterest } from '@/lib/earn';
import type { Account } from '../../accounts';
import type { Exchange } from '../../Exchange';
import type { LedgerRecord, Move } from '../../ledger/Ledger';
import { sumOf } from '../../ledger/sumOf';
import { amountInPosition, type EarnPosition, positionsOf, recordsIn } from './positions';
import { isFlexible } from './products';

/** Ledger kind of interest that stays in the position. */
export const INTEREST_KIND = 'earn interest';
/** Ledger kind of interest that is paid out with the principal at the end of the term. */
export const LAST_INTEREST_KIND = 'earn last interest';
/** Ledger kind of the payout at the end of the term: principal and interest together. */
export const END_OF_TERM_KIND = 'earn end of term';

export const isInterest = ({ kind }: LedgerRecord) =>
  kind === INTEREST_KIND || kind === LAST_INTEREST_KIND;

/** Returns the lowest balance of the position during the day that begins at `start`. */
function lowestBalanceOn(start: number, records: readonly LedgerRecord[]) {
  let balance = sumOf(
    records.filter(({ time }) => time <= start),
    ({ amount }) => amount,
  );
  let lowest = balance;
  for (const { time, amount } of records) {
    if (time <= start || time >= start + DAY) continue;
    balance = balance.plus(amount);
    lowest = minDecimal(lowest, balance);
  }
  return lowest;
}

const moveFieldsOf = (account: Account, { id, product }: EarnPosition, time: number) => ({
  account,
  coin: product.coin,
  wallet: 'earn' as const,
  reference: id,
  time,
});

function payDailyInterest(exchange: Exchange, account: Account, position: EarnPosition) {
  while (position.paidUntil + DAY <= exchange.now()) {
    const lowestBalance = lowestBalanceOn(
      position.paidUntil,
      recordsIn(exchange, account, position),
    );
    position.paidUntil += DAY;
    const amount = dayInterest(lowestBalance, position.product.annualRate);
    const moveFields = moveFieldsOf(account, position, position.paidUntil);
    if (amount.gt(0)) exchange.ledger.move({ ...moveFields, kind: INTEREST_KIND, amount });
  }
}

function endElapsedTerms(exchange: Exchange, account: Account, position: EarnPosition) {
  const { product } = position;
  while (position.term && position.term.end <= exchange.now()) {
    const { end } = position.term;
    const principal = amountInPosition(exchange, account, position);
    const interest = termInterest(principal, product.annualRate, product.lockPeriod);
    const moveFields = moveFieldsOf(account, position, end);
    position.isFirstTerm = false;
    if (position.reinvests) {
      exchange.ledger.move({ ...moveFields, kind: INTEREST_KIND, amount: interest });
      position.term = { start: end, end: end + product.lockPeriod * DAY };
      continue;
    }
    position.term = null;
    if (principal.isZero()) return;
    const payout = principal.plus(interest);
    const withdrawal: Move = {
      ...moveFields,
      amount: payout.neg(),
      kind: END_OF_TERM_KIND,
      from: 'free',
    };
    exchange.ledger.move(
      { ...moveFields, kind: LAST_INTEREST_KIND, amount: interest },
      { ...withdrawal, isExcludedFromProfit: true },
      {
        ...moveFields,
        wallet: 'spot',
        kind: 'earn transfer',
        amount: payout,
        isExcludedFromProfit: true,
      },
    );
  }
}

/**
 * Pays all interest that has become due since the last call, each payment dated to when it was due.
 */
export function payInterest(exchange: Exchange) {
  for (const account of exchange.accounts.all()) {
    for (const position of positionsOf(exchange, account)) {
      const pay = isFlexible(position.product) ? payDailyInterest : endElapsedTerms;
      pay(exchange, account, position);
    }
  }
}
