import type { Decimal } from '../decimal';
import { type Figure, type Given, whenKnown } from './figure';
import { type Holding, lossOf, notBelowZero, positionValue } from './Holding';
import { marginOf } from './orderNeeds';
import { unrealisedProfit } from './profit';

export interface CoinAccount {
  walletBalance: Decimal;
  isolatedMargin: Decimal;
  crossMargin: Decimal;
  /** Unrealised, of the cross positions together. */
  crossProfit: Decimal;
  /** The margin of waiting orders, without fees. */
  frozen: Decimal;
}

export const accountNormal = (account: Pick<CoinAccount, 'walletBalance' | 'isolatedMargin'>) =>
  account.walletBalance.minus(account.isolatedMargin);

/** A loss takes from what can be spent, a gain doesn't add to it. */
export const availableForOpen = (account: CoinAccount) =>
  notBelowZero(
    accountNormal(account)
      .plus(lossOf(account.crossProfit))
      .minus(account.crossMargin)
      .minus(account.frozen),
  );

/** What an isolated position can spare at the mark price. */
export const removableMargin = (holding: Holding, markPrice: Given, leverage: Given): Figure =>
  whenKnown(
    {
      margin: holding.margin,
      profit: unrealisedProfit(holding, markPrice),
      needed: marginOf(positionValue(holding, markPrice), leverage),
    },
    ({ margin, profit, needed }) => notBelowZero(margin.plus(lossOf(profit)).minus(needed)),
  );
