import { Decimal, maxDecimal } from '@/lib/decimal';
import { fundingPayment, nextFundingTime } from '@/lib/futures';
import type { Exchange } from '../../../Exchange';
import { ZERO } from '../../../ledger/sumOf';
import { FUNDING_HOURS, fundingOf } from '../../../markets/funding';
import { exchangeState } from '../../state';
import { availableOf, book, holdingOf } from '../account/money';
import { takeOverCost } from '../bonus/bonusMoney';
import type { Desk } from '../Desk';
import type { Position } from './Position';

const schedule = exchangeState('futures funding', (exchange) => ({
  next: nextFundingTime(0, FUNDING_HOURS, exchange.now()) ?? 0,
}));

/** The hours of funding that have come since this was asked last. */
export function dueFundings(exchange: Exchange): number[] {
  const state = schedule(exchange);
  const due: number[] = [];
  while (state.next <= exchange.now()) {
    due.push(state.next);
    state.next = nextFundingTime(0, FUNDING_HOURS, state.next) ?? Number.POSITIVE_INFINITY;
  }
  return due;
}

export function payFunding(desk: Desk, time: number) {
  for (const position of desk.positions) {
    if (position.openedAt < time) settle(desk, position, time);
  }
}

/** At the rate that was told until then. */
function settle(desk: Desk, position: Position, time: number) {
  const { contract } = position;
  const mark = new Decimal(fundingOf(contract, time).markPrice);
  const rate = new Decimal(fundingOf(contract, time - 1).rate);
  const payment = fundingPayment(holdingOf(position), mark, rate) ?? ZERO;
  takeOverCost(desk, {
    contract,
    isOfBonus: position.byBonus !== null,
    positionId: position.id,
    kind: 'capitalFee',
    amount: payment.neg(),
    reference: String(position.id),
  });
  const missing = payment.neg().minus(availableOf(desk, contract.quote));
  const paid = book(desk, contract.quote, payment, 'capitalFee', String(position.id));
  position.capitalFee = position.capitalFee.plus(paid);
  if (!position.isCross && missing.gt(0)) {
    // What a bonus has put in isn't the user's to pay with.
    position.margin = maxDecimal(position.margin.minus(missing), position.byBonus ?? ZERO);
  }
}

export const nextFunding = (exchange: Exchange) => schedule(exchange).next;
