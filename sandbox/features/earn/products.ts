import { DAY, MINUTE } from '@/lib/dates';
import { Decimal } from '@/lib/decimal';
import type { Exchange } from '../../Exchange';
import type { ServerText } from '../../http/inLanguage';
import { defineExchangeState } from '../state';

export interface EarnProduct {
  readonly id: string;
  readonly coin: string;
  /** Number of days; 0 for flexible products. */
  readonly lockPeriod: number;
  readonly annualRate: Decimal;
  readonly minAmount: Decimal;
  readonly maxAmount: Decimal;
  readonly opensAt: number;
  /** Null if the product never closes. A scenario can close it earlier. */
  closesAt: number | null;
  readonly canRedeemEarly: boolean;
  readonly isHot: boolean;
}

/** Amounts are in the product's coin. `rate` is a fraction per year: 0.05 is 5 %. */
interface ProductDefinition {
  readonly rate: number;
  readonly min: number;
  readonly max: number;
  readonly lockPeriod?: number;
  /**
   * Milliseconds from the start of the exchange until the product opens. By default, it is open.
   */
  readonly opensAfter?: number;
  /**
   * Milliseconds from the start of the exchange until the product closes. Negative if it is closed.
   */
  readonly closesAfter?: number;
  /** Whether the product can't be redeemed before the end of its first term. */
  readonly isLocked?: boolean;
  readonly isHot?: boolean;
}

const LONG_AGO = -60 * DAY;

const PRODUCT_DEFINITIONS: readonly (readonly [coin: string, ...ProductDefinition[]])[] = [
  [
    'USDT',
    { rate: 0.05, min: 1, max: 200_000, isHot: true },
    { rate: 0.073, min: 100, max: 50_000, lockPeriod: 7, closesAfter: 20 * DAY },
    { rate: 0.08, min: 100, max: 50_000, lockPeriod: 30, closesAfter: 20 * DAY, isHot: true },
    {
      rate: 0.12,
      min: 500,
      max: 10_000,
      lockPeriod: 90,
      opensAfter: 5 * MINUTE,
      closesAfter: 9 * DAY,
    },
    { rate: 0.1, min: 100, max: 20_000, lockPeriod: 60, closesAfter: -2 * DAY },
  ],
  ['USDC', { rate: 0.045, min: 1, max: 200_000 }],
  [
    'BTC',
    { rate: 0.0085, min: 0.0001, max: 5 },
    { rate: 0.018, min: 0.001, max: 1, lockPeriod: 30, closesAfter: 12 * DAY },
  ],
  [
    'ETH',
    { rate: 0.021, min: 0.001, max: 100 },
    { rate: 0.042, min: 0.01, max: 20, lockPeriod: 60, closesAfter: 15 * DAY, isLocked: true },
  ],
  ['SOL', { rate: 0.0525, min: 0.01, max: 2000, isHot: true }],
];

export const productsOf = defineExchangeState('earn products', ({ now }): readonly EarnProduct[] =>
  PRODUCT_DEFINITIONS.flatMap(([coin, ...definitions], coinIndex) =>
    definitions.map((definition, index) => ({
      id: String(1000 + coinIndex * 10 + index + 1),
      coin,
      lockPeriod: definition.lockPeriod ?? 0,
      annualRate: new Decimal(definition.rate),
      minAmount: new Decimal(definition.min),
      maxAmount: new Decimal(definition.max),
      opensAt: now() + (definition.opensAfter ?? LONG_AGO),
      closesAt: definition.closesAfter ? now() + definition.closesAfter : null,
      canRedeemEarly: !definition.isLocked,
      isHot: definition.isHot ?? false,
    })),
  ),
);

export const isFlexible = ({ lockPeriod }: EarnProduct) => lockPeriod === 0;

export const findProduct = (exchange: Exchange, id: unknown) =>
  productsOf(exchange).find((product) => product.id === id);

/** Returns the flexible product of a coin. A coin has at most one. */
export const flexibleProduct = (exchange: Exchange, coin: string) =>
  productsOf(exchange).find((product) => isFlexible(product) && product.coin === coin);

export function stateOf({ opensAt, closesAt }: EarnProduct, now: number) {
  if (now < opensAt) return 'PENDING';
  return closesAt !== null && now >= closesAt ? 'COMPLETED' : 'SUBSCRIBING';
}

export const nameOf = ({ coin, lockPeriod }: EarnProduct): ServerText =>
  lockPeriod === 0
    ? { en: `${coin} Flexible`, zh: `${coin} 活期` }
    : { en: `${coin} ${lockPeriod} days`, zh: `${coin} ${lockPeriod}天定期` };
