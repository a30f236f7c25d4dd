import type { AmountUnit } from '@/lib/futures';
import { flag, integer, text } from '@/lib/read';
import { type StoredSetting, storedSetting, useStoredSetting } from '@/platform/storage';

/** Orders that the user confirms before they are sent, unless they have switched that off. */
export type ConfirmableOrder = 'limit' | 'market' | 'trigger' | 'closeAll';

const onByDefault = (key: string) => storedSetting(key, flag, true, { of: 'user' });

export const orderConfirmations: Readonly<Record<ConfirmableOrder, StoredSetting<boolean>>> = {
  limit: onByDefault('kFuturesLimitOrderConfirmIsOn'),
  market: onByDefault('kFuturesMarketOrderConfirmIsOn'),
  trigger: onByDefault('kFuturesPlanOrderConfirmIsOn'),
  closeAll: onByDefault('kFuturesMarketPriceCloseAllIsOn'),
};

/** Whether the phone plays a sound when an order is placed or cancelled. */
export const orderSound = onByDefault('kFuturesSoundAlert');
/** Whether the phone vibrates when an order is sent. */
export const orderVibration = onByDefault('kFuturesVibrateAlert');

/** Whether the order form is on the left of the order book, instead of on the right. */
export const isFormOnLeft = storedSetting('kFuturesOrderLayoutType', flag, false, { of: 'user' });

/**
 * Whether a quantity entered in coins stays in the form after an order. Amounts of money always
 * stay.
 */
export const keepsQuantity = storedSetting('kContinuouslyPlacingOrdersIsOn', flag, false, {
  of: 'user',
});

const UNIT_CODES: Readonly<Record<AmountUnit, number>> = { coins: 2, cost: 3, value: 4 };
const UNITS = Object.keys(UNIT_CODES) as AmountUnit[];

/** Unknown codes mean `coins`. */
const storedUnitCode = storedSetting('kFuturesOrderUnit', integer, UNIT_CODES.cost, { of: 'user' });

/** Returns the unit in which the user enters quantities. */
export const useOrderUnit = (): AmountUnit => {
  const code = useStoredSetting(storedUnitCode);
  return UNITS.find((unit) => UNIT_CODES[unit] === code) ?? 'coins';
};

export const setOrderUnit = (unit: AmountUnit) => storedUnitCode.set(UNIT_CODES[unit]);

/** How long a limit order stays open, under the names that all exchanges use. */
export const TIMES_IN_FORCE = ['GTC', 'IOC', 'FOK', 'Post Only'] as const;
export type TimeInForce = (typeof TIMES_IN_FORCE)[number];

const storedTimeInForce = storedSetting('kFuturesOrderStrategy', text, 'GTC', { of: 'user' });

export const useTimeInForce = (): TimeInForce => {
  const name = useStoredSetting(storedTimeInForce);
  return TIMES_IN_FORCE.find((timeInForce) => timeInForce === name) ?? 'GTC';
};

export const setTimeInForce = (timeInForce: TimeInForce) => storedTimeInForce.set(timeInForce);
