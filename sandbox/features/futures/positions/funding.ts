import { Decimal, maxDecimal } from '@/lib/decimal';
import { fundingPayment, nextFundingTime } from '@/lib/futures';
import type { Exchange } from '../../../Exchange';
import { ZERO } from '../../../ledger/sumOf';
import { FUNDING_HOURS, fundingOf } from '../../../markets/funding';
import { defineExchangeState } from '../../state';
import { availableOf, bookToBalance, holdingOf } from '../account/money';
import { payFromBonus } from '../bonus/bonusMoney';
import type { FuturesAccount } from '../FuturesAccount';
import type { Position } from './Position';

/** Hour of the day (UTC) of the first funding. */
const FIRST_FUNDING_HOUR = 0;

const fundingScheduleOf = defineExchangeState('futures funding', (exchange) => ({
  next: nextFundingTime(FIRST_FUNDING_HOUR, FUNDING_HOURS, exchange.now()) ?? 0,
}));

/** Returns the funding times that have passed since the last call. */
export function takeDueFundingTimes(exchange: Exchange): number[] {
  const state = fundingScheduleOf(exchange);
  const due: number[] = [];
  while (state.next <= exchange.now()) {
    due.push(state.next);
    state.next =
      nextFundingTime(FIRST_FUNDING_HOUR, FUNDING_HOURS, state.next) ?? Number.POSITIVE_INFINITY;
  }
  return due;
}

export function payFunding(futuresAccount: FuturesAccount, time: number) {
  for (const position of futuresAccount.positions) {
    if (position.openedAt < time) payFundingOfPosition(futuresAccount, position, time);
  }
}

/** Uses the rate that was displayed until the funding time. */
function payFundingOfPosition(futuresAccount: FuturesAccount, position: Position, time: number) {
  const { contract } = position;
  const mark = new Decimal(fundingOf(contract, time).markPrice);
  const rate = new Decimal(fundingOf(contract, time - 1).rate);
  const payment = fundingPayment(holdingOf(position), mark, rate) ?? ZERO;
  payFromBonus(futuresAccount, {
    contract,
    isBonusPosition: position.bonusMargin !== null,
    positionId: position.id,
    kind: 'capitalFee',
    amount: payment.neg(),
    reference: String(position.id),
  });
  const missing = payment.neg().minus(availableOf(futuresAccount, contract.quote));
  const paid = bookToBalance(
    futuresAccount,
    contract.quote,
    payment,
    'capitalFee',
    String(position.id),
  );
  position.capitalFee = position.capitalFee.plus(paid);
  if (!position.isCross && missing.gt(0)) {
    // The bonus's part of the margin can't be used to pay.
    position.margin = maxDecimal(position.margin.minus(missing), position.bonusMargin ?? ZERO);
  }
}

export const nextFundingTimeOf = (exchange: Exchange) => fundingScheduleOf(exchange).next;
