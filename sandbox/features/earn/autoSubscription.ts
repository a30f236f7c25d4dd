import { DAY, HOUR } from '@/lib/dates';
import { autoSubscriptionAmount } from '@/lib/earn';
import type { Account } from '../../accounts';
import type { Exchange } from '../../Exchange';
import { badParameter, textField } from '../../http/readBody';
import { refusals } from '../../http/refusals';
import type { SignedInCall } from '../../http/route';
import { defineAccountState, defineExchangeState } from '../state';
import { consentOf, mayEarn } from './consent';
import { flexibleProduct, isFlexible, productsOf, stateOf } from './products';
import { limitsOf, subscribe } from './subscribe';

interface Switches {
  /** Whether all coins are subscribed automatically, including coins that are added later. */
  all: boolean;
  readonly coins: Set<string>;
}

const switchesOf = defineAccountState(
  'earn switches',
  (): Switches => ({ all: false, coins: new Set() }),
);

const flexibleCoins = (exchange: Exchange) =>
  productsOf(exchange)
    .filter(isFlexible)
    .map(({ coin }) => coin);

export function isAutoSubscribed(exchange: Exchange, account: Account, coin: string): boolean {
  const { all, coins } = switchesOf(exchange, account);
  return (all && flexibleProduct(exchange, coin) !== undefined) || coins.has(coin);
}

export function setAutoSubscription(
  exchange: Exchange,
  account: Account,
  coin: string,
  isOn: boolean,
) {
  const switches = switchesOf(exchange, account);
  if (isOn) {
    switches.coins.add(coin);
    return;
  }
  // The user switches off one coin: the others stay on.
  if (switches.all)
    for (const flexibleCoin of flexibleCoins(exchange)) switches.coins.add(flexibleCoin);
  switches.all = false;
  switches.coins.delete(coin);
}

/**
 * Switches auto-subscribe on or off. Expects `{ "type": "GLOBAL", "enabled": true }`, or
 * the type `SYMBOL` with a `symbol`.
 */
export function configureAutoSubscription({ exchange, account, body }: SignedInCall) {
  const { enabled } = body;
  if (typeof enabled !== 'boolean') throw badParameter('enabled');
  if (!consentOf(exchange, account).isGiven) throw refusals.earnNotAgreed();
  if (body.type === 'GLOBAL') {
    const switches = switchesOf(exchange, account);
    switches.all = enabled;
    switches.coins.clear();
    return null;
  }
  if (body.type !== 'SYMBOL') throw badParameter('type');
  const coin = textField(body, 'symbol');
  if (!flexibleProduct(exchange, coin)) throw badParameter('symbol');
  setAutoSubscription(exchange, account, coin, enabled);
  return null;
}

export function autoSubscriptionStates({ exchange, account }: SignedInCall) {
  const { all } = switchesOf(exchange, account);
  return {
    globalEnabled: all,
    symbols: productsOf(exchange)
      .filter(isFlexible)
      .map(({ id, coin, annualRate }) => {
        const enabled = isAutoSubscribed(exchange, account, coin);
        const configType = enabled ? (all ? 'GLOBAL' : 'SYMBOL') : '';
        return {
          productId: Number(id),
          symbol: coin,
          annualRate: annualRate.toString(),
          enabled,
          configType,
        };
      }),
  };
}

/** Hours of the day (UTC) at which idle coins are subscribed. */
const SUBSCRIPTION_HOURS = [2, 16];

/** Returns when idle coins were last due to be subscribed. */
const lastDueTime = (now: number) =>
  Math.max(
    ...SUBSCRIPTION_HOURS.map((hour) => Math.floor((now - hour * HOUR) / DAY) * DAY + hour * HOUR),
  );

const lastSubscriptionOf = defineExchangeState('earn rounds', ({ now }) => ({
  time: lastDueTime(now()),
}));

/** Subscribes idle coins to the flexible product of their coin, twice a day. */
export function subscribeIdleCoins(exchange: Exchange) {
  const lastSubscription = lastSubscriptionOf(exchange);
  const dueTime = lastDueTime(exchange.now());
  if (dueTime === lastSubscription.time) return;
  lastSubscription.time = dueTime;
  for (const account of exchange.accounts.all()) {
    if (!mayEarn(exchange, account)) continue;
    for (const product of productsOf(exchange).filter(isFlexible)) {
      const { coin } = product;
      if (!isAutoSubscribed(exchange, account, coin)) continue;
      if (stateOf(product, exchange.now()) !== 'SUBSCRIBING') continue;
      const idle = exchange.ledger.available({ account, wallet: 'spot', coin });
      const amount = autoSubscriptionAmount(limitsOf(exchange, account, product), idle);
      if (amount.gt(0)) subscribe(exchange, account, { product, amount });
    }
  }
}
