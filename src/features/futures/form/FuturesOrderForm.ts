import type { FuturesUserConfig } from '@/data/futures/account';
import type { AmountUnit } from '@/lib/futures';

/** Entries of the order form. Numbers are decimal strings, empty if not entered. */
export interface FuturesOrderForm {
  readonly action: 'open' | 'close';
  readonly type: FuturesOrderType;
  readonly price: string;
  /**
   * Same as `price` if the user has entered it; empty if the last price was filled in
   * automatically.
   */
  readonly typedPrice: string;
  /** Whether to use the best price of the order book instead of `price`. */
  readonly usesBestPrice: boolean;
  readonly triggerPrice: string;
  /** Whether a trigger order becomes a market order once triggered, instead of a limit order. */
  readonly triggersMarket: boolean;
  /** In the unit that the user has chosen, see `AmountUnit`. */
  readonly quantity: string;
  /** Percentage of the maximum quantity; 0 if `quantity` applies. */
  readonly ratio: number;
  /** Take profit and stop loss for the position; null while they are switched off. */
  readonly targets: TargetForm | null;
}

/** `trigger` places a planned order, which waits for its trigger price. */
export type FuturesOrderType = 'limit' | 'market' | 'trigger';

export interface TargetForm {
  readonly takeProfit: string;
  readonly stopLoss: string;
  /**
   * Whether the targets close a fixed quantity. Otherwise they close the entire position, including
   * later additions.
   */
  readonly isPart: boolean;
  /** Percentage of the order's quantity. Ignored if `quantity` is set. */
  readonly ratio: number;
  /** In coins. */
  readonly quantity: string;
}

export const NO_TARGETS: TargetForm = {
  takeProfit: '',
  stopLoss: '',
  isPart: true,
  ratio: 100,
  quantity: '',
};

export const EMPTY_FORM: FuturesOrderForm = {
  action: 'open',
  type: 'limit',
  price: '',
  typedPrice: '',
  usesBestPrice: false,
  triggerPrice: '',
  triggersMarket: false,
  quantity: '',
  ratio: 0,
  targets: null,
};

/**
 * Returns whether the user has entered the same in both forms. Ignores `price`, as it may follow
 * the last price.
 */
export const isSameForm = (first: FuturesOrderForm, second: FuturesOrderForm): boolean =>
  (Object.keys(EMPTY_FORM) as (keyof FuturesOrderForm)[]).every(
    (name) => name === 'price' || first[name] === second[name],
  );

export const withoutQuantity = (form: FuturesOrderForm): FuturesOrderForm => ({
  ...form,
  quantity: '',
  ratio: 0,
});

/**
 * Returns whether the form can close positions. In one-way mode, an opposite order closes the
 * position instead. With separate positions, the form can't tell which one is meant.
 */
export const canClose = ({ positionModel, mergeSplitFlag }: FuturesUserConfig): boolean =>
  positionModel === 'hedge' && mergeSplitFlag === 'merged';

/**
 * Switches the form from closing to opening. Clears the quantity, so that an amount meant for
 * closing can't open a position.
 */
export const toOpeningForm = (form: FuturesOrderForm): FuturesOrderForm => ({
  ...withoutQuantity(form),
  action: 'open',
});

/** Clears prices and amounts, which would be wrong for another contract. */
export const withoutPricesAndQuantity = (form: FuturesOrderForm): FuturesOrderForm => ({
  ...withoutQuantity(form),
  price: '',
  typedPrice: '',
  triggerPrice: '',
  targets: form.targets && NO_TARGETS,
});

/** Returns whether the order will be filled at the market price. */
export const isAtMarket = ({ type, triggersMarket }: FuturesOrderForm): boolean =>
  type === 'market' || (type === 'trigger' && triggersMarket);

/** Returns whether the order takes its price from the order book. Only limit orders can. */
export const isAtBestPrice = ({ type, usesBestPrice }: FuturesOrderForm): boolean =>
  type === 'limit' && usesBestPrice;

/**
 * Returns whether the size of the order, or what triggers it, depends on the market price. Such an
 * order must not be sent with a stale price.
 */
export const dependsOnMarket = (form: FuturesOrderForm, unit: AmountUnit): boolean => {
  if (isAtBestPrice(form) || form.type === 'trigger') return true;
  const isSizedByPrice = form.action === 'open' || (form.ratio === 0 && unit !== 'coins');
  return form.type === 'market' && isSizedByPrice;
};

/**
 * Returns whether the order can have take profit and stop loss. Orders that close a position and
 * trigger orders can't.
 */
export const canHaveTargets = ({ action, type }: FuturesOrderForm): boolean =>
  action === 'open' && type !== 'trigger';
