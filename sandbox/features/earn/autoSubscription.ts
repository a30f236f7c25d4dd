import { DAY, HOUR } from '@/lib/dates';
import { autoSubscribed } from '@/lib/earn';
import type { Account } from '../../accounts';
import type { Exchange } from '../../Exchange';
import { badParameter, textField } from '../../http/readBody';
import { refusals } from '../../http/refusals';
import type { SignedInCall } from '../../http/route';
import { accountState, exchangeState } from '../state';
import { consentOf, mayEarn } from './consent';
import { flexibleProduct, isFlexible, productsOf, stateOf } from './products';
import { limitsOf, subscribe } from './subscribe';

interface Switches {
  /** For all coins, also for those that come later. */
  all: boolean;
  readonly on: Set<string>;
}

const switchesOf = accountState('earn switches', (): Switches => ({ all: false, on: new Set() }));

const coinsOf = (exchange: Exchange) =>
  productsOf(exchange)
    .filter(isFlexible)
    .map(({ coin }) => coin);

export function isAutomatic(exchange: Exchange, account: Account, coin: string): boolean {
  const { all, on } = switchesOf(exchange, account);
  return (all && flexibleProduct(exchange, coin) !== undefined) || on.has(coin);
}

export function switchCoin(exchange: Exchange, account: Account, coin: string, isOn: boolean) {
  const switches = switchesOf(exchange, account);
  if (isOn) {
    switches.on.add(coin);
    return;
  }
  if (switches.all) for (const one of coinsOf(exchange)) switches.on.add(one);
  switches.all = false;
  switches.on.delete(coin);
}

/** `{ "type": "GLOBAL", "enabled": true }`, or `"SYMBOL"` with a `"symbol"`. */
export function configure({ exchange, account, body }: SignedInCall) {
  const { enabled } = body;
  if (typeof enabled !== 'boolean') throw badParameter('enabled');
  if (!consentOf(exchange, account).isGiven) throw refusals.earnNotAgreed();
  if (body.type === 'GLOBAL') {
    const switches = switchesOf(exchange, account);
    switches.all = enabled;
    switches.on.clear();
    return null;
  }
  if (body.type !== 'SYMBOL') throw badParameter('type');
  const coin = textField(body, 'symbol');
  if (!flexibleProduct(exchange, coin)) throw badParameter('symbol');
  switchCoin(exchange, account, coin, enabled);
  return null;
}

export function switchStates({ exchange, account }: SignedInCall) {
  const { all } = switchesOf(exchange, account);
  return {
    globalEnabled: all,
    symbols: productsOf(exchange)
      .filter(isFlexible)
      .map(({ id, coin, annualRate }) => {
        const enabled = isAutomatic(exchange, account, coin);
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

/** UTC. */
const HOURS = [2, 16];

/** The latest time at which idle coins were due. */
const lastRound = (now: number) =>
  Math.max(...HOURS.map((hour) => Math.floor((now - hour * HOUR) / DAY) * DAY + hour * HOUR));

const roundsOf = exchangeState('earn rounds', ({ now }) => ({ last: lastRound(now()) }));

/** Twice a day idle coins go into the flexible product of their coin. */
export function subscribeIdleCoins(exchange: Exchange) {
  const rounds = roundsOf(exchange);
  const due = lastRound(exchange.now());
  if (due === rounds.last) return;
  rounds.last = due;
  for (const account of exchange.accounts.all()) {
    if (!mayEarn(exchange, account)) continue;
    for (const product of productsOf(exchange).filter(isFlexible)) {
      const { coin } = product;
      if (!isAutomatic(exchange, account, coin)) continue;
      if (stateOf(product, exchange.now()) !== 'SUBSCRIBING') continue;
      const idle = exchange.ledger.available({ account, wallet: 'spot', coin });
      const amount = autoSubscribed(limitsOf(exchange, account, product), idle);
      if (amount.gt(0)) subscribe(exchange, account, { product, amount });
    }
  }
}
