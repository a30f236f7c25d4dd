import { Decimal, divideDecimals } from '@/lib/decimal';
import type { Account } from '../../../accounts';
import type { Exchange } from '../../../Exchange';
import { type Balance, totalOf, type WalletKind } from '../../../ledger/Ledger';
import { type PriceOf, pricesAt } from '../../../ledger/prices';
import { sumOf, ZERO } from '../../../ledger/sumOf';
import { isQuotedIn, unrealisedProfitOf } from '../../futures/account/money';
import { MARGIN_COINS } from '../../futures/contracts';
import { copyFuturesAccountsOf, futuresAccountOf } from '../../futures/FuturesAccount';

const DECIMALS = 8;

/**
 * Rounds down to the number of decimals in responses. Values are rounded before they are summed, so
 * that totals match the displayed parts.
 */
export const roundMoneyDown = (value: Decimal) =>
  value.toDecimalPlaces(DECIMALS, Decimal.ROUND_DOWN);

export const moneyText = (value: Decimal) => value.toFixed(DECIMALS);

export interface Worth {
  readonly btc: Decimal;
  readonly usdt: Decimal;
}

export interface ValuedHolding extends Balance, Worth {}

const EMPTY_HOLDING: ValuedHolding = { free: ZERO, frozen: ZERO, btc: ZERO, usdt: ZERO };

export const sumWorth = (parts: Iterable<Worth>): Worth =>
  [...parts].reduce(
    (sum, { btc, usdt }) => ({ btc: sum.btc.plus(btc), usdt: sum.usdt.plus(usdt) }),
    { btc: ZERO, usdt: ZERO },
  );

/**
 * Returns the unrealised profit of all positions in a coin, minus the profit share that a copy
 * still owes to its lead trader.
 */
function unrealisedProfitIn(exchange: Exchange, account: Account, coin: string): Decimal {
  const futuresAccount = futuresAccountOf(exchange, account);
  const profit = sumOf(futuresAccount.positions.filter(isQuotedIn(coin)), (position) =>
    unrealisedProfitOf(futuresAccount, position),
  );
  return profit.minus(futuresAccount.owedAmountOf(coin));
}

/**
 * Returns where the balance of a wallet is stored. Copies of lead traders have their own futures
 * accounts.
 */
export const ledgerWalletsOf = (exchange: Exchange, account: Account, wallet: WalletKind) =>
  wallet === 'copying'
    ? copyFuturesAccountsOf(exchange, account).map((futuresAccount) => ({
        account: futuresAccount.account,
        wallet: 'futures' as const,
      }))
    : [{ account, wallet }];

/** Returns the unrealised profit of all margin coins, in USDT. */
export const unrealisedProfitInUsdt = (exchange: Exchange, account: Account): Decimal => {
  const priceOf = pricesAt(exchange, exchange.now());
  return sumOf(MARGIN_COINS, (coin) =>
    roundMoneyDown(unrealisedProfitIn(exchange, account, coin).times(priceOf(coin))),
  );
};

function valueBalance(balance: Balance, price: Decimal, priceOf: PriceOf): ValuedHolding {
  const usdt = totalOf(balance).times(price);
  // Uses the unrounded value, so that a balance in BTC keeps its exact amount.
  return {
    ...balance,
    usdt: roundMoneyDown(usdt),
    btc: roundMoneyDown(divideDecimals(usdt, priceOf('BTC'))),
  };
}

/**
 * Returns the balances by coin, summed over the given wallets. Futures balances include unrealised
 * profit.
 */
export function holdingsIn(exchange: Exchange, account: Account, wallets: readonly WalletKind[]) {
  const priceOf = pricesAt(exchange, exchange.now());
  const holdings = new Map<string, ValuedHolding>();
  for (const ledgerWallet of wallets.flatMap((wallet) =>
    ledgerWalletsOf(exchange, account, wallet),
  )) {
    for (const [coin, { free, frozen }] of exchange.ledger.coinsIn(
      ledgerWallet.account,
      ledgerWallet.wallet,
    )) {
      const profit =
        ledgerWallet.wallet === 'futures'
          ? unrealisedProfitIn(exchange, ledgerWallet.account, coin)
          : ZERO;
      const added = valueBalance({ free: free.plus(profit), frozen }, priceOf(coin), priceOf);
      const { free: before, frozen: frozenBefore, ...worth } = holdings.get(coin) ?? EMPTY_HOLDING;
      holdings.set(coin, {
        free: before.plus(added.free),
        frozen: frozenBefore.plus(added.frozen),
        ...sumWorth([worth, added]),
      });
    }
  }
  return holdings;
}

export const worthOf = (exchange: Exchange, account: Account, wallets: readonly WalletKind[]) =>
  sumWorth(holdingsIn(exchange, account, wallets).values());
