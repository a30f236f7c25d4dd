import type { FuturesUserConfig } from '@/data/futures/account';
import type { EntryUnit } from '@/lib/futures';

/** What is entered before an order is placed. Numbers are plain decimal texts, empty for none. */
export interface FuturesOrderForm {
  readonly action: 'open' | 'close';
  readonly type: FuturesOrderType;
  readonly price: string;
  /** Where the user has entered that price; else it comes and goes by itself. */
  readonly typedPrice: string;
  /** The best price of the order book stands in for the price. */
  readonly usesBestPrice: boolean;
  readonly triggerPrice: string;
  /** A trigger order then goes to the market instead of waiting for its own price. */
  readonly triggersMarket: boolean;
  /** In the unit that the user has chosen. */
  readonly quantity: string;
  /** Of the most that is possible, in per cent; 0 where the quantity counts. */
  readonly ratio: number;
  /** Taken along into the position; null while they are switched off. */
  readonly targets: TargetForm | null;
}

export type FuturesOrderType = 'limit' | 'market' | 'trigger';

export interface TargetForm {
  readonly takeProfit: string;
  readonly stopLoss: string;
  /** Otherwise they end all of the position, later additions too. */
  readonly isPart: boolean;
  /** Of the order's quantity, in per cent, unless another quantity is given. */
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

/** Whether the user has entered the same, whatever the last price has become. */
export const isSameEntry = (one: FuturesOrderForm, other: FuturesOrderForm): boolean =>
  (Object.keys(EMPTY_FORM) as (keyof FuturesOrderForm)[]).every(
    (name) => name === 'price' || one[name] === other[name],
  );

export const withoutQuantity = (form: FuturesOrderForm): FuturesOrderForm => ({
  ...form,
  quantity: '',
  ratio: 0,
});

/**
 * Whether the form can close: with one position for both sides there is nothing to choose, and of several
 * on one side it couldn't say which is meant.
 */
export const canClose = ({ positionModel, mergeSplitFlag }: FuturesUserConfig): boolean =>
  positionModel === 'hedge' && mergeSplitFlag === 'merged';

/** What was to be closed must not be opened: of that nothing stays. */
export const asOpening = (form: FuturesOrderForm): FuturesOrderForm => ({
  ...withoutQuantity(form),
  action: 'open',
});

/** Of another contract everything that is a price or an amount means something else. */
export const forAnotherContract = (form: FuturesOrderForm): FuturesOrderForm => ({
  ...withoutQuantity(form),
  price: '',
  typedPrice: '',
  triggerPrice: '',
  targets: form.targets && NO_TARGETS,
});

/** Whether the order takes what the market offers when it is carried out. */
export const isAtMarket = ({ type, triggersMarket }: FuturesOrderForm): boolean =>
  type === 'market' || (type === 'trigger' && triggersMarket);

/** Whether the price comes from the order book: only a limit order takes it from there. */
export const isAtBestPrice = ({ type, usesBestPrice }: FuturesOrderForm): boolean =>
  type === 'limit' && usesBestPrice;

/** Whether the market's price decides what leaves, or what it waits for: it must be the present one then. */
export const dependsOnMarket = (form: FuturesOrderForm, unit: EntryUnit): boolean => {
  if (isAtBestPrice(form) || form.type === 'trigger') return true;
  const isSizedByPrice = form.action === 'open' || (form.ratio === 0 && unit !== 'coins');
  return form.type === 'market' && isSizedByPrice;
};

/** Targets go with an order that opens, unless that waits for a price itself. */
export const takesTargets = ({ action, type }: FuturesOrderForm): boolean =>
  action === 'open' && type !== 'trigger';
