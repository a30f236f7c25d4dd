import { Decimal, decimalSetScale } from '@/lib/decimal';
import { type ContractTerms, keepRateOfTier, type Tier } from '@/lib/futures';
import type { Exchange } from '../../Exchange';
import { badParameter, integerField } from '../../http/readBody';
import { fundingOf } from '../../markets/funding';
import { type Instrument, priceText } from '../../markets/Instrument';
import { contractId, maxLeverageOf } from '../markets/futuresInfo';

export const MAX_FEE_RATE = new Decimal('0.00075');

export const MARGIN_COINS = ['USDT', 'USDC'] as const;
export const isMarginCoin = (coin: string) => MARGIN_COINS.some((one) => one === coin);

/** Coins in one contract. */
export const multiplierOf = ({ unit }: Instrument) => new Decimal(unit);

/** What contracts take of the user's money at a price and a leverage. */
export const marginAt = (
  contract: Instrument,
  contracts: Decimal,
  price: Decimal,
  leverage: number,
): Decimal => contracts.times(multiplierOf(contract)).times(price).div(leverage);

export const lastPriceOf = (contract: Instrument, now: number) =>
  new Decimal(priceText(contract, contract.path.priceAt(now)));

export const markPriceOf = (contract: Instrument, now: number) =>
  new Decimal(fundingOf(contract, now).markPrice);

/** Quotients that don't end are cut where no balance can show it. */
export const cut = (amount: Decimal) => amount.toDecimalPlaces(12, Decimal.ROUND_DOWN);

/** A share that is a quotient gives back all that it was made of: not 9.999… of 10. */
export const partOf = (amount: Decimal, share: Decimal) =>
  decimalSetScale(amount.times(share), 40, 'round');

/** What a position has cost on average: all profits are reckoned with it. */
export const averagePrice = (sum: Decimal, contracts: Decimal) =>
  decimalSetScale(sum.div(contracts), 20, 'round');

/** An average that is only shown. */
export const cutPrice = ({ priceDecimals }: Instrument, price: Decimal) =>
  price.toDecimalPlaces(priceDecimals + 8, Decimal.ROUND_DOWN);

export function contractIn({ markets }: Exchange, body: Record<string, unknown>): Instrument {
  const id = integerField(body, 'contractId');
  const contract = markets.all('futures').find((one) => contractId(one) === id);
  if (!contract) throw badParameter('contractId');
  return contract;
}

/** A step of the risk ladder: the larger the position, the less leverage and the more margin. */
export interface Step extends Tier {
  maxValue: Decimal;
  readonly leverage: number;
}

const STEPS: readonly (readonly [leverage: number, maxValue: number, keepRate: string])[] = [
  [125, 50_000, '0.004'],
  [100, 250_000, '0.005'],
  [50, 1_000_000, '0.01'],
  [20, 5_000_000, '0.025'],
  [10, 20_000_000, '0.05'],
  [4, 50_000_000, '0.125'],
];

export function ladderOf(contract: Instrument): Step[] {
  const most = maxLeverageOf(contract);
  const usable = STEPS.filter(([leverage]) => leverage < most);
  const first = STEPS[STEPS.length - usable.length - 1] as (typeof STEPS)[number];
  return [[most, first[1], first[2]] as const, ...usable].map(([leverage, maxValue, keepRate]) => ({
    leverage,
    maxValue: new Decimal(maxValue),
    keepRate: new Decimal(keepRate),
  }));
}

/** The most coins that a side can hold at each leverage. */
export const ceilingsOf = (contract: Instrument): ReadonlyMap<number, Decimal> =>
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
