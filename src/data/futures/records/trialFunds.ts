import { recordPages } from '@/data/paging';
import { decimalOrNull, integerOrNull, record, textOrNull } from '@/lib/read';

const readUse = record({
  positionId: textOrNull,
  couponId: textOrNull,
  /** All that the coupon was worth, in USDT. */
  amountTotal: decimalOrNull,
  amountDeducted: decimalOrNull,
  /** What is left on the coupon afterwards. */
  bonusRemaining: decimalOrNull,
  /** "E-BTC-USDT" */
  contractName: textOrNull,
  /** In milliseconds. */
  createdAt: integerOrNull,
  deductType: textOrNull,
});

/** What a coupon has paid for. */
export type TrialFundUse = ReturnType<typeof readUse>;

const PATHS = {
  /** Coupons that pay a part of the costs. */
  coupon: '/futures/api/api/coupon_deduction/get_deduction_summary',
  /** The bonus that pays margin too. */
  bonus: '/futures/api/api/bonus/get_deduction_summary',
};

const usesOf = (source: keyof typeof PATHS) =>
  recordPages({
    queryKey: ['trialFundUses', source],
    path: PATHS[source],
    ask: ({ page, size }) => ({ query: { page, size } }),
    list: 'list',
    count: 'total',
    read: readUse,
    size: 10,
  });

/** For `usePagedList`: what was paid for the user, the latest first. */
export const trialFundUses = usesOf('coupon');
export const bonusUses = usesOf('bonus');

/** "E-BTC-USDT" is BTCUSDT, settled in USDT. */
export function contractOfUse({ contractName }: TrialFundUse) {
  const [, , coin = 'USDT'] = contractName?.split('-') ?? [];
  return { symbol: contractName?.replace('E-', '').replaceAll('-', '') || null, coin };
}

/** The keys of their names among the texts. */
const KINDS: Readonly<Record<string, string>> = {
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

/** Null for a use that nobody here knows. */
export const trialFundUseLabel = ({ deductType }: TrialFundUse): string | null =>
  KINDS[deductType ?? ''] ?? null;
