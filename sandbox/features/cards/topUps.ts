import { type CardCosts, TOP_UP_STATE, type TopUpState } from '@/lib/cards';
import type { Decimal } from '@/lib/decimal';
import type { Account } from '../../accounts';
import type { Exchange } from '../../Exchange';
import type { ServerText } from '../../http/inLanguage';
import { sumOf } from '../../ledger/sumOf';
import { TETHER } from '../../markets/coins';
import { nextNumber } from './holders';

/** Money on its way from the spot account onto a card. The first one pays for the card too. */
export interface TopUp {
  readonly id: number;
  readonly time: number;
  readonly costs: CardCosts;
  state: TopUpState;
  /** Why nothing came of it. */
  reason: ServerText | null;
}

/** By which a top-up is taken back. */
export const orderOf = ({ id }: TopUp) => `T${id}`;

const placeOf = (account: Account) => ({ account, wallet: 'spot', coin: TETHER.name }) as const;

/** Sets aside all that it costs; refuses what isn't there. */
export function beginTopUp(exchange: Exchange, account: Account, costs: CardCosts): TopUp {
  exchange.ledger.freeze(placeOf(account), costs.total);
  const id = nextNumber(exchange);
  return { id, time: exchange.now(), costs, state: TOP_UP_STATE.underReview, reason: null };
}

/** The money leaves the spot account, and is on the card. */
export function finishTopUp(
  exchange: Exchange,
  account: Account,
  topUp: TopUp,
  time = exchange.now(),
) {
  exchange.ledger.move({
    time,
    ...placeOf(account),
    from: 'frozen',
    amount: topUp.costs.total.neg(),
    kind: 'card',
    isPayment: true,
    reference: `card ${topUp.id}`,
  });
  topUp.state = TOP_UP_STATE.done;
}

/** All of it is free again. */
export function giveBack(
  exchange: Exchange,
  account: Account,
  topUp: TopUp,
  end: { readonly state: TopUpState; readonly reason?: ServerText },
) {
  exchange.ledger.release(placeOf(account), topUp.costs.total);
  topUp.state = end.state;
  topUp.reason = end.reason ?? null;
}

export const toppedUp = (topUps: readonly TopUp[]): Decimal =>
  sumOf(topUps, ({ state, costs }) =>
    state === TOP_UP_STATE.done ? costs.amount : costs.amount.times(0),
  );
