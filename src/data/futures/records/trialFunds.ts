import { pagedRecordsQuery } from '@/data/paging';
import { decimalOrNull, integerOrNull, record, textOrNull } from '@/lib/read';

const readUse = record({
  positionId: textOrNull,
  couponId: textOrNull,
  /** Original value of the coupon, in USDT. */
  amountTotal: decimalOrNull,
  amountDeducted: decimalOrNull,
  /** Remaining value of the coupon after this use. */
  bonusRemaining: decimalOrNull,
  /** For example "E-BTC-USDT". */
  contractName: textOrNull,
  /** In milliseconds. */
  createdAt: integerOrNull,
  deductType: textOrNull,
});

/** Amount that a coupon or a bonus has paid. */
export type TrialFundUse = ReturnType<typeof readUse>;

const PATHS = {
  /** Coupons that pay a part of the trading fees. */
  coupon: '/futures/api/api/coupon_deduction/get_deduction_summary',
  /** Trading bonus or trial funds, which also pay margin and losses. */
  bonus: '/futures/api/api/bonus/get_deduction_summary',
};

const trialFundUsesQuery = (source: keyof typeof PATHS) =>
  pagedRecordsQuery({
    queryKey: ['trialFundUses', source],
    path: PATHS[source],
    request: ({ page, size }) => ({ query: { page, size } }),
    listField: 'list',
    countField: 'total',
    read: readUse,
    size: 10,
  });

/** Payments for `usePagedList`, newest first. */
export const couponUsesQuery = trialFundUsesQuery('coupon');
export const bonusUsesQuery = trialFundUsesQuery('bonus');

/**
 * Returns the symbol and the coin in which the contract is settled: "E-BTC-USDT" is BTCUSDT and
 * USDT.
 */
export function contractOfUse({ contractName }: TrialFundUse) {
  const [, , coin = 'USDT'] = contractName?.split('-') ?? [];
  return { symbol: contractName?.replace('E-', '').replaceAll('-', '') || null, coin };
}

/** Keys of the texts, by `deductType`. */
const USE_TEXT_KEYS: Readonly<Record<string, string>> = {
  TRADE_FEE: 'trade_fee',
  LOSS: 'trade_trialCloseLoss',
  LIQUIDATION_LOSS: 'trade_trialLiquidationLoss',
  CAPITAL_FEE: 'trade_trialFundingFee',
  ORDER_LOCK: 'trade_orderLock',
  ORDER_UNLOCK: 'trade_orderUnlock',
  PROFIT_RECOVER: 'trade_profitRecycle',
  LOSS_RECOVER: 'trade_lossRecycle',
  MANUAL_RECOVER: 'trade_trialManualRecoverBalance',
  MANUAL_RECOVER_AVAILABLE: 'trade_trialManualRecoverBalance',
  TRIAL_EXPIRE_AVAILABLE: 'trade_trialExpireClear',
  TRIAL_EXPIRE_CLEAR: 'trade_trialExpireClear',
  TRIAL_RECOVER_BY_TRANSFER: 'trade_trialRecoverByTransfer',
  TRIAL_RECOVER_BY_NEW: 'trade_trialRecoverByNew',
};

/** Null if the app doesn't know this kind of use. */
export const trialFundUseTextKey = ({ deductType }: TrialFundUse): string | null =>
  USE_TEXT_KEYS[deductType ?? ''] ?? null;
