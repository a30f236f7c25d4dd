import { anything, decimalText, integer, optional, orElse, record, textForm } from '@/lib/read';

const rate = orElse(optional(decimalText), null);
const name = orElse(textForm, '');

/** The user's membership level and what they pay for trades, under the exchange's own names. */
export const readFeeLevel = record({
  levelId: name,
  levelName: name,
  currencySpotTaker: rate,
  originalSpotTaker: rate,
  currencySpotMaker: rate,
  originalSpotMaker: rate,
  currencyFuturesTaker: rate,
  originalFuturesTaker: rate,
  currencyFuturesMaker: rate,
  originalFuturesMaker: rate,
  /** 1 while fees are paid in the platform's coin, at a discount. */
  useFeeCoinOpen: orElse(integer, 0),
  feeCoinRate: rate,
  platformCoin: name,
  leverDiscountRate: rate,
  autoType: anything,
});

export type FeeLevel = ReturnType<typeof readFeeLevel>;
