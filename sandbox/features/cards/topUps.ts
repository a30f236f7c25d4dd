import { type CardCosts, TOP_UP_STATE, type TopUpState } from '@/lib/cards';
import type { Decimal } from '@/lib/decimal';
import type { Account } from '../../accounts';
import type { Exchange } from '../../Exchange';
import type { ServerText } from '../../http/inLanguage';
import { sumOf } from '../../ledger/sumOf';
import { TETHER } from '../../markets/coins';
import { nextSerialNumber } from './holders';

/** Transfer from the spot account to a card. The first one also pays for the card. */
export interface TopUp {
  readonly id: number;
  readonly time: number;
  readonly costs: CardCosts;
  state: TopUpState;
  /** Why the top-up was refused or has failed. */
  reason: ServerText | null;
}

/** Returns the order number, which is needed to cancel the top-up. */
export const topUpOrderNumber = ({ id }: TopUp) => `T${id}`;

const walletCoinOf = (account: Account) =>
  ({ account, wallet: 'spot', coin: TETHER.name }) as const;

/** Freezes the total cost in the spot account. Throws if the balance is insufficient. */
export function beginTopUp(exchange: Exchange, account: Account, costs: CardCosts): TopUp {
  exchange.ledger.freeze(walletCoinOf(account), costs.total);
  const id = nextSerialNumber(exchange);
  return { id, time: exchange.now(), costs, state: TOP_UP_STATE.underReview, reason: null };
}

/** Takes the frozen cost from the spot account, and credits the card. */
export function finishTopUp(
  exchange: Exchange,
  account: Account,
  topUp: TopUp,
  time = exchange.now(),
) {
  exchange.ledger.move({
    time,
    ...walletCoinOf(account),
    from: 'frozen',
    amount: topUp.costs.total.neg(),
    kind: 'card',
    isExcludedFromProfit: true,
    reference: `card ${topUp.id}`,
  });
  topUp.state = TOP_UP_STATE.done;
}

/** Releases the frozen cost, and ends the top-up with the given state. */
export function releaseTopUp(
  exchange: Exchange,
  account: Account,
  topUp: TopUp,
  end: { readonly state: TopUpState; readonly reason?: ServerText },
) {
  exchange.ledger.release(walletCoinOf(account), topUp.costs.total);
  topUp.state = end.state;
  topUp.reason = end.reason ?? null;
}

export const totalTopUps = (topUps: readonly TopUp[]): Decimal =>
  sumOf(
    topUps.filter(({ state }) => state === TOP_UP_STATE.done),
    ({ costs }) => costs.amount,
  );
