import type { Decimal } from '../decimal';
import { clampAtZero, type Holding, lossOf, positionValue } from './Holding';
import { type NullableDecimal, type OptionalDecimal, whenKnown } from './nullableDecimals';
import { marginOf } from './orderMargin';
import { unrealisedProfit } from './profit';

export interface CoinAccount {
  walletBalance: Decimal;
  isolatedMargin: Decimal;
  crossMargin: Decimal;
  /** Total unrealised profit of the cross positions. */
  crossProfit: Decimal;
  /** Margin of open orders, without fees. */
  frozen: Decimal;
}

/**
 * Returns the wallet balance without the margin of isolated positions, which cross positions can't
 * use.
 */
export const accountNormal = (account: Pick<CoinAccount, 'walletBalance' | 'isolatedMargin'>) =>
  account.walletBalance.minus(account.isolatedMargin);

/**
 * Returns the balance that is available for new positions. Unrealised losses reduce it, but
 * unrealised profits don't increase it.
 */
export const availableForOpen = (account: CoinAccount) =>
  clampAtZero(
    accountNormal(account)
      .plus(lossOf(account.crossProfit))
      .minus(account.crossMargin)
      .minus(account.frozen),
  );

/** Returns how much margin can be removed from an isolated position at the mark price. */
export const removableMargin = (
  holding: Holding,
  markPrice: OptionalDecimal,
  leverage: OptionalDecimal,
): NullableDecimal =>
  whenKnown(
    {
      margin: holding.margin,
      profit: unrealisedProfit(holding, markPrice),
      needed: marginOf(positionValue(holding, markPrice), leverage),
    },
    ({ margin, profit, needed }) => clampAtZero(margin.plus(lossOf(profit)).minus(needed)),
  );
