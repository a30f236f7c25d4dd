import type { Action } from '@/data/sending';
import type { Decimal } from '@/lib/decimal';
import { roundRedemption } from '@/lib/earn';
import {
  anything,
  decimalOrNull,
  lenientList,
  oneOf,
  optional,
  orElse,
  record,
  textOrEmpty,
  toNumericId,
} from '@/lib/read';
import { type EarnPosition, readPosition } from './EarnPosition';
import type { EarnProductDetail } from './EarnProduct';
import {
  type AutoSubscriptionChange,
  autoSubscriptionLookUp,
  earnConsentLookUp,
  earnRedemptionLookUp,
  earnSubscriptionLookUp,
} from './earn.lookUp';

/** Only one action per key is pending at a time. Check it with `useIsSending(EARN_CONSENT_KEY)`. */
export const EARN_CONSENT_KEY = 'earnConsent';
export const AUTO_SUBSCRIPTION_KEY = 'earnAutoSubscription';

/** Agrees to the risks of earn products. This also opens an earn account. */
export const giveEarnConsentAction = (): Action<unknown> => ({
  key: EARN_CONSENT_KEY,
  path: '/api/earn/consent/confirm',
  body: {},
  read: anything,
  lookUp: earnConsentLookUp(null),
});

export interface EarnSubscription {
  readonly product: EarnProductDetail;
  readonly amount: Decimal;
  /**
   * For flexible products: whether idle coins are added automatically. For fixed products: whether
   * the next term starts automatically.
   */
  readonly isAutomatic: boolean;
}

/**
 * Each product has its own key, so that a missing response only blocks subscriptions to the same
 * product.
 */
export const subscriptionKey = (productId: string) => `earnSubscription ${productId}`;

/** Puts coins from the spot account into a product. */
export function subscribeToProductAction({
  product,
  amount,
  isAutomatic,
}: EarnSubscription): Action<EarnPosition> {
  const { productId, productType, coin, positionId, productName } = product;
  const shown = { product: productName, isAutomatic };
  const lookUpArguments = { coin, amount: amount.toString(), productType, productId, shown };
  return {
    key: subscriptionKey(productId),
    path: '/api/earn/position/apply',
    body: {
      productId,
      applyQuantity: lookUpArguments.amount,
      symbol: coin,
      autoSubscribe: isAutomatic,
      ...(positionId && { positionId }),
    },
    read: readPosition,
    lookUp: earnSubscriptionLookUp(lookUpArguments),
  };
}

export interface Redemption {
  readonly position: EarnPosition;
  readonly amount: Decimal;
}

const toLookUpArguments = ({ position, amount }: Redemption) => ({
  positionId: position.positionId,
  amount: roundRedemption(amount).toString(),
  shown: { coin: position.symbol, product: position.productName },
});

export const REDEMPTION_KEY = 'earnRedemption';

/** Moves coins from a position back to the spot account. */
export const redeemPositionAction = (redemption: Redemption): Action<unknown> => ({
  key: REDEMPTION_KEY,
  path: '/api/earn/position/redeem',
  body: {
    positionId: redemption.position.positionId,
    redeemAmount: roundRedemption(redemption.amount).toNumber(),
  },
  read: anything,
  lookUp: earnRedemptionLookUp([toLookUpArguments(redemption)]),
});

/** Reads which of several positions were redeemed or refused. */
const readBatchRedemption = record({
  results: optional(
    lenientList(
      record({
        positionId: textOrEmpty,
        productName: textOrEmpty,
        redeemAmount: decimalOrNull,
        status: orElse(oneOf('PENDING', 'SUCCESS', 'FAILED'), null),
        errorMessage: textOrEmpty,
      }),
    ),
    [],
  ),
});

export type BatchRedemptionResponse = ReturnType<typeof readBatchRedemption>;

/** Redeems several positions. Some may succeed while others are refused. */
export const batchRedeemAction = (
  redemptions: readonly Redemption[],
): Action<BatchRedemptionResponse> => ({
  key: REDEMPTION_KEY,
  path: '/api/earn/position/batch-redeem',
  body: {
    items: redemptions.map(({ position, amount }) => ({
      positionId: toNumericId(position.positionId),
      redeemAmount: roundRedemption(amount).toNumber(),
    })),
  },
  read: readBatchRedemption,
  lookUp: earnRedemptionLookUp(redemptions.map(toLookUpArguments)),
});

/** Sets whether idle coins are added to their flexible product automatically. */
export const setAutoSubscriptionAction = (change: AutoSubscriptionChange): Action<unknown> => ({
  key: AUTO_SUBSCRIPTION_KEY,
  path: '/api/earn/auto-subscribe/config',
  body: {
    type: change.coin === undefined ? 'GLOBAL' : 'SYMBOL',
    enabled: change.isOn,
    ...(change.coin !== undefined && { symbol: change.coin }),
  },
  read: anything,
  lookUp: autoSubscriptionLookUp(change),
});
