import { Decimal, decimalSetScale, minDecimal } from '../decimal';
import { contractsIn, type Figure, marginOf, mostToOpen, whenKnown } from '../futures';

export interface Trade {
  /** Of the futures account, in the quote coin. */
  readonly equity: Decimal;
  /** The part of it that the user risks on one trade. */
  readonly risk: Decimal;
  readonly price: Decimal;
  readonly stopLoss: Decimal;
  readonly takeProfit: Decimal;
  readonly leverage: number;
  /** The user's own; 0 for none. */
  readonly leverageLimit: number;
  readonly available: Decimal;
  readonly multiplier: Decimal;
}

const MONEY_PLACES = 2;

/** The least text of a margin from which the reader makes just these contracts. */
function marginSent(contracts: Decimal, coinsAt: (margin: Decimal) => Figure, exact: Decimal) {
  for (let places = MONEY_PLACES; ; places++) {
    const margin = decimalSetScale(exact, places, 'ceil');
    if (coinsAt(margin)?.eq(contracts) || places > 20) return margin;
  }
}

/** How much the assistant advises to trade, so that the stop loss costs what the user risks. */
export function adviseTrade(trade: Trade) {
  const { equity, risk, price, stopLoss, takeProfit, available, multiplier, leverageLimit } = trade;
  const leverage = leverageLimit > 0 ? Math.min(trade.leverage, leverageLimit) : trade.leverage;
  const distance = price.minus(stopLoss).abs();
  const levels = new Decimal(leverage);
  const affordable = mostToOpen({ available, leverage: levels, price });
  if (distance.isZero() || !affordable) return null;
  const coins = minDecimal(equity.times(risk).div(distance), affordable);
  const contracts = contractsIn(coins, multiplier) ?? new Decimal(0);
  const quantity = contracts.times(multiplier);
  const margin = marginOf(quantity.times(price), levels) ?? new Decimal(0);
  const contractsOf = (spent: Decimal) =>
    contractsIn(mostToOpen({ available: spent, leverage: levels, price }), multiplier);
  return {
    contracts,
    leverage,
    margin: marginSent(contracts, contractsOf, margin),
    loss: quantity.times(distance),
    rValue: takeProfit.minus(price).abs().div(distance),
  };
}

/** A margin ratio in whole percent, as risks are told. */
export const riskPercent = (marginRatio: Decimal): number =>
  decimalSetScale(marginRatio.times(100), 0, 'round').toNumber();

export type RiskLevel = 'safe' | 'controllable' | 'elevated' | 'high';

/** In whole percent; what is beyond the scale has the level of its end. */
export function riskLevel(percent: number): RiskLevel {
  if (percent <= 30) return 'safe';
  if (percent <= 60) return 'controllable';
  return percent <= 80 ? 'elevated' : 'high';
}

/** The part of the account that is in a position. */
export const weightOf = (margin: Figure, equity: Figure): Figure =>
  whenKnown({ margin, equity }, (known) =>
    known.equity.gt(0) ? known.margin.div(known.equity) : null,
  );

/** How far the mark price may go until a position is liquidated, in percent with one decimal. */
export const liquidationDistance = (mark: Figure, liquidation: Figure): Figure =>
  whenKnown({ mark, liquidation }, (known) =>
    known.mark.gt(0)
      ? decimalSetScale(
          known.mark.minus(known.liquidation).abs().times(100).div(known.mark),
          1,
          'round',
        )
      : null,
  );
