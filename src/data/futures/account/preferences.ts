import type { EntryUnit } from '@/lib/futures';
import { flag, integer, text } from '@/lib/read';
import { type StoredChoice, storedChoice, useChoice } from '@/platform/storage';

/** What is asked about once more before it leaves. */
export type ConfirmedOrder = 'limit' | 'market' | 'trigger' | 'closeAll';

const switchedOn = (key: string) => storedChoice(key, flag, true, { of: 'user' });

export const orderConfirmations: Readonly<Record<ConfirmedOrder, StoredChoice<boolean>>> = {
  limit: switchedOn('kFuturesLimitOrderConfirmIsOn'),
  market: switchedOn('kFuturesMarketOrderConfirmIsOn'),
  trigger: switchedOn('kFuturesPlanOrderConfirmIsOn'),
  closeAll: switchedOn('kFuturesMarketPriceCloseAllIsOn'),
};

/** Whether an order is heard and felt. */
export const orderSound = switchedOn('kFuturesSoundAlert');
export const orderVibration = switchedOn('kFuturesVibrateAlert');

/** The order form stands at the right of the book unless this is on. */
export const isFormAtStart = storedChoice('kFuturesOrderLayoutType', flag, false, { of: 'user' });

/** Whether what was entered stays in the form after an order. */
export const keepsQuantity = storedChoice('kContinuouslyPlacingOrdersIsOn', flag, false, {
  of: 'user',
});

const UNIT_CODES: Readonly<Record<EntryUnit, number>> = { coins: 2, cost: 3, value: 4 };
const UNITS = Object.keys(UNIT_CODES) as EntryUnit[];

/** A code that nobody knows stands for coins. */
const unitCode = storedChoice('kFuturesOrderUnit', integer, UNIT_CODES.cost, { of: 'user' });

/** What quantities are entered in. */
export const useOrderUnit = (): EntryUnit => {
  const code = useChoice(unitCode);
  return UNITS.find((unit) => UNIT_CODES[unit] === code) ?? 'coins';
};

export const chooseOrderUnit = (unit: EntryUnit) => unitCode.set(UNIT_CODES[unit]);

/** How long a limit order waits, by the names that the whole trade uses. */
export const STRATEGIES = ['GTC', 'IOC', 'FOK', 'Post Only'] as const;
export type OrderStrategy = (typeof STRATEGIES)[number];

const strategyName = storedChoice('kFuturesOrderStrategy', text, 'GTC', { of: 'user' });

export const useOrderStrategy = (): OrderStrategy => {
  const name = useChoice(strategyName);
  return STRATEGIES.find((strategy) => strategy === name) ?? 'GTC';
};

export const chooseOrderStrategy = (strategy: OrderStrategy) => strategyName.set(strategy);
