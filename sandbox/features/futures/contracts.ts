import { Decimal, decimalSetScale } from '@/lib/decimal';
import { type ContractTerms, keepRateOfTier, type RiskTier } from '@/lib/futures';
import type { Exchange } from '../../Exchange';
import { badParameter, integerField } from '../../http/readBody';
import { fundingOf } from '../../markets/funding';
import { type Instrument, priceText } from '../../markets/Instrument';
import { contractId, maxLeverageOf } from '../markets/futuresInfo';

export const MAX_FEE_RATE = new Decimal('0.00075');

export const MARGIN_COINS = ['USDT', 'USDC'] as const;
export const isMarginCoin = (coin: string) =>
  MARGIN_COINS.some((marginCoin) => marginCoin === coin);

/** Returns the size of one contract in the base coin. */
export const multiplierOf = ({ unit }: Instrument) => new Decimal(unit);

/** Returns the margin that a number of contracts needs. */
export const marginAt = (
  contract: Instrument,
  contracts: Decimal,
  price: Decimal,
  leverage: number,
): Decimal => contracts.times(multiplierOf(contract)).times(price).div(leverage);

export const lastPriceOf = (contract: Instrument, now: number) =>
  new Decimal(priceText(contract, contract.pricePath.priceAt(now)));

export const markPriceOf = (contract: Instrument, now: number) =>
  new Decimal(fundingOf(contract, now).markPrice);

/** Cuts the endless decimals of a quotient after the 12th. No balance shows that many. */
export const cutTo12Decimals = (amount: Decimal) => amount.toDecimalPlaces(12, Decimal.ROUND_DOWN);

/**
 * Returns a fraction of an amount. Rounds to 40 decimals, because `share` may be a quotient with
 * endless decimals: the result must be 10, not 9.999…
 */
export const partOf = (amount: Decimal, share: Decimal) =>
  decimalSetScale(amount.times(share), 40, 'round');

/** Returns the average entry price. All profits are calculated from it, so it keeps 20 decimals. */
export const averagePrice = (sum: Decimal, contracts: Decimal) =>
  decimalSetScale(sum.div(contracts), 20, 'round');

/** Cuts an average price for display. */
export const cutPrice = ({ priceDecimals }: Instrument, price: Decimal) =>
  price.toDecimalPlaces(priceDecimals + 8, Decimal.ROUND_DOWN);

export function findRequestedContract(
  { markets }: Exchange,
  body: Record<string, unknown>,
): Instrument {
  const id = integerField(body, 'contractId');
  const contract = markets.all('futures').find((candidate) => contractId(candidate) === id);
  if (!contract) throw badParameter('contractId');
  return contract;
}

/**
 * Step of the risk ladder. Larger positions allow less leverage and need a higher maintenance
 * margin.
 */
export interface LadderStep extends RiskTier {
  maxValue: Decimal;
  readonly leverage: number;
}

const RISK_STEPS: readonly (readonly [leverage: number, maxValue: number, keepRate: string])[] = [
  [125, 50_000, '0.004'],
  [100, 250_000, '0.005'],
  [50, 1_000_000, '0.01'],
  [20, 5_000_000, '0.025'],
  [10, 20_000_000, '0.05'],
  [4, 50_000_000, '0.125'],
];

/**
 * Starts with the maximum leverage of the contract. If that isn't in `RISK_STEPS`, the next higher
 * leverage there supplies the limits.
 */
export function ladderOf(contract: Instrument): LadderStep[] {
  const maxLeverage = maxLeverageOf(contract);
  const usable = RISK_STEPS.filter(([leverage]) => leverage < maxLeverage);
  const first = RISK_STEPS[RISK_STEPS.length - usable.length - 1] as (typeof RISK_STEPS)[number];
  return [[maxLeverage, first[1], first[2]] as const, ...usable].map(
    ([leverage, maxValue, keepRate]) => ({
      leverage,
      maxValue: new Decimal(maxValue),
      keepRate: new Decimal(keepRate),
    }),
  );
}

/** Returns how many coins one side can hold at each leverage. */
export const maxCoinsByLeverage = (contract: Instrument): ReadonlyMap<number, Decimal> =>
  new Map(
    ladderOf(contract).map(({ leverage, maxValue }) => [
      leverage,
      maxValue.div(contract.coin.price).div(contract.unit).toDecimalPlaces(0).times(contract.unit),
    ]),
  );

export const termsOf = (contract: Instrument, value: Decimal): ContractTerms => ({
  keepRate: keepRateOfTier(ladderOf(contract), value),
  maxFeeRate: MAX_FEE_RATE,
});
