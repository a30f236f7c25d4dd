import { Decimal, divideDecimals } from '@/lib/decimal';
import type { Account } from '../../../accounts';
import type { Exchange } from '../../../Exchange';
import { type Holding, totalOf, type WalletKind } from '../../../ledger/Ledger';
import { type PriceOf, pricesAt } from '../../../ledger/prices';
import { sumOf, ZERO } from '../../../ledger/sumOf';
import { isIn, profitOf } from '../../futures/account/money';
import { MARGIN_COINS } from '../../futures/contracts';
import { deskOf, desksBeside } from '../../futures/Desk';

const DECIMALS = 8;

/** Values are told with this many decimals, and sums are those of what is told. */
export const inMoney = (value: Decimal) => value.toDecimalPlaces(DECIMALS, Decimal.ROUND_DOWN);

export const moneyText = (value: Decimal) => value.toFixed(DECIMALS);

export interface Worth {
  readonly btc: Decimal;
  readonly usdt: Decimal;
}

export interface ValuedHolding extends Holding, Worth {}

const NOTHING: ValuedHolding = { free: ZERO, frozen: ZERO, btc: ZERO, usdt: ZERO };

export const sumWorth = (parts: Iterable<Worth>): Worth =>
  [...parts].reduce(
    (sum, { btc, usdt }) => ({ btc: sum.btc.plus(btc), usdt: sum.usdt.plus(usdt) }),
    { btc: ZERO, usdt: ZERO },
  );

/** What open positions in a coin have gained or lost so far, without what belongs to others. */
function openProfit(exchange: Exchange, account: Account, coin: string): Decimal {
  const desk = deskOf(exchange, account);
  const profit = sumOf(desk.positions.filter(isIn(coin)), (position) => profitOf(desk, position));
  return profit.minus(desk.setAside(coin));
}

/** Where the money of a wallet lies. Each copy has a futures account of its own. */
export const pursesOf = (exchange: Exchange, account: Account, wallet: WalletKind) =>
  wallet === 'copying'
    ? desksBeside(exchange, account).map((desk) => ({
        account: desk.account,
        wallet: 'futures' as const,
      }))
    : [{ account, wallet }];

/** The same in USDT, of all coins. */
export const openProfitWorth = (exchange: Exchange, account: Account): Decimal => {
  const priceOf = pricesAt(exchange, exchange.now());
  return sumOf(MARGIN_COINS, (coin) =>
    inMoney(openProfit(exchange, account, coin).times(priceOf(coin))),
  );
};

function valued(held: Holding, price: Decimal, priceOf: PriceOf): ValuedHolding {
  const usdt = totalOf(held).times(price);
  // Bitcoin itself loses nothing on the way there and back.
  return { ...held, usdt: inMoney(usdt), btc: inMoney(divideDecimals(usdt, priceOf('BTC'))) };
}

/** What an account has in these wallets, as if it lay in one; with what open positions are worth. */
export function holdingsIn(exchange: Exchange, account: Account, wallets: readonly WalletKind[]) {
  const priceOf = pricesAt(exchange, exchange.now());
  const all = new Map<string, ValuedHolding>();
  for (const purse of wallets.flatMap((wallet) => pursesOf(exchange, account, wallet))) {
    for (const [coin, { free, frozen }] of exchange.ledger.coinsIn(purse.account, purse.wallet)) {
      const profit = purse.wallet === 'futures' ? openProfit(exchange, purse.account, coin) : ZERO;
      const here = valued({ free: free.plus(profit), frozen }, priceOf(coin), priceOf);
      const { free: before, frozen: frozenBefore, ...worth } = all.get(coin) ?? NOTHING;
      all.set(coin, {
        free: before.plus(here.free),
        frozen: frozenBefore.plus(here.frozen),
        ...sumWorth([worth, here]),
      });
    }
  }
  return all;
}

export const worthOf = (exchange: Exchange, account: Account, wallets: readonly WalletKind[]) =>
  sumWorth(holdingsIn(exchange, account, wallets).values());
