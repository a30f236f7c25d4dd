import { Decimal, decimalSetScale, minDecimal } from '../decimal';
import {
  coinsToContracts,
  marginOf,
  maxOpenableCoins,
  type NullableDecimal,
  whenKnown,
} from '../futures';

export interface Trade {
  /** Equity of the futures account, in the quote coin. */
  readonly equity: Decimal;
  /** Fraction of the equity that the user risks on one trade. */
  readonly risk: Decimal;
  readonly price: Decimal;
  readonly stopLoss: Decimal;
  readonly takeProfit: Decimal;
  readonly leverage: number;
  /** Maximum leverage that the user has set. 0 if there is none. */
  readonly leverageLimit: number;
  readonly available: Decimal;
  readonly multiplier: Decimal;
}

const MONEY_DECIMALS = 2;

/**
 * Rounds the margin up to as few decimals as possible, so that the app calculates exactly this
 * number of contracts from it.
 */
function roundMarginUp(
  contracts: Decimal,
  contractsOf: (margin: Decimal) => NullableDecimal,
  exact: Decimal,
) {
  for (let decimals = MONEY_DECIMALS; ; decimals++) {
    const margin = decimalSetScale(exact, decimals, 'ceil');
    if (contractsOf(margin)?.eq(contracts) || decimals > 20) return margin;
  }
}

/**
 * Calculates the size of an advised trade, so that the stop loss costs no more than the user risks.
 * Returns null if the stop loss equals the price.
 */
export function calculateTradeSize(trade: Trade) {
  const { equity, risk, price, stopLoss, takeProfit, available, multiplier, leverageLimit } = trade;
  const leverage = leverageLimit > 0 ? Math.min(trade.leverage, leverageLimit) : trade.leverage;
  const distance = price.minus(stopLoss).abs();
  const leverageDecimal = new Decimal(leverage);
  const affordableCoins = maxOpenableCoins({ available, leverage: leverageDecimal, price });
  if (distance.isZero() || !affordableCoins) return null;
  const coins = minDecimal(equity.times(risk).div(distance), affordableCoins);
  const contracts = coinsToContracts(coins, multiplier) ?? new Decimal(0);
  const quantity = contracts.times(multiplier);
  const margin = marginOf(quantity.times(price), leverageDecimal) ?? new Decimal(0);
  const contractsOf = (margin: Decimal) =>
    coinsToContracts(
      maxOpenableCoins({ available: margin, leverage: leverageDecimal, price }),
      multiplier,
    );
  return {
    contracts,
    leverage,
    margin: roundMarginUp(contracts, contractsOf, margin),
    loss: quantity.times(distance),
    rValue: takeProfit.minus(price).abs().div(distance),
  };
}

/** Converts a margin ratio into whole percent, the unit that `riskLevel` expects. */
export const riskPercent = (marginRatio: Decimal): number =>
  decimalSetScale(marginRatio.times(100), 0, 'round').toNumber();

export type RiskLevel = 'safe' | 'controllable' | 'elevated' | 'high';

/** `percent` is a margin ratio in whole percent, and can be above 100. */
export function riskLevel(percent: number): RiskLevel {
  if (percent <= 30) return 'safe';
  if (percent <= 60) return 'controllable';
  return percent <= 80 ? 'elevated' : 'high';
}

/** Returns the fraction of the account's equity that is used as margin of a position. */
export const equityShareOf = (margin: NullableDecimal, equity: NullableDecimal): NullableDecimal =>
  whenKnown({ margin, equity }, (known) =>
    known.equity.gt(0) ? known.margin.div(known.equity) : null,
  );

/**
 * Returns how far the mark price can move until the position is liquidated, in percent with one
 * decimal.
 */
export const liquidationDistance = (
  mark: NullableDecimal,
  liquidation: NullableDecimal,
): NullableDecimal =>
  whenKnown({ mark, liquidation }, (known) =>
    known.mark.gt(0)
      ? decimalSetScale(
          known.mark.minus(known.liquidation).abs().times(100).div(known.mark),
          1,
          'round',
        )
      : null,
  );
