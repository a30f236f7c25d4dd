import type { Action } from '@/data/sending';
import type { Decimal } from '@/lib/decimal';
import { redemptionSent } from '@/lib/earn';
import {
  anything,
  decimalOrNull,
  lenientList,
  oneOf,
  optional,
  orElse,
  record,
  sentId,
  textOrEmpty,
} from '@/lib/read';
import { type EarnPosition, readPosition } from './EarnPosition';
import type { EarnProductDetail } from './EarnProduct';
import {
  findConsent,
  findRedemptions,
  findSubscription,
  findSwitched,
  type SwitchChange,
} from './earn.lookUp';

/** One at a time goes by each of these: `useIsSending(EARN_CONSENT)`. */
export const EARN_CONSENT = 'earnConsent';
export const AUTO_SUBSCRIPTION = 'earnAutoSubscription';

/** The user agrees to the risks of earn products. That opens an earn account. */
export const earnConsent = (): Action<unknown> => ({
  key: EARN_CONSENT,
  path: '/api/earn/consent/confirm',
  body: {},
  read: anything,
  find: findConsent(null),
});

export interface Subscription {
  readonly product: EarnProductDetail;
  readonly amount: Decimal;
  /** Idle coins follow by themselves; of a fixed product the next term does. */
  readonly isAutomatic: boolean;
}

/** A lost subscription holds up no other product. */
export const subscriptionKey = (productId: string) => `earnSubscription ${productId}`;

/** Puts coins of the spot account into a product. */
export function subscription({ product, amount, isAutomatic }: Subscription): Action<EarnPosition> {
  const { productId, productType, coin, positionId, productName } = product;
  const shown = { product: productName, isAutomatic };
  const wanted = { coin, amount: amount.toString(), productType, productId, shown };
  return {
    key: subscriptionKey(productId),
    path: '/api/earn/position/apply',
    body: {
      productId,
      applyQuantity: wanted.amount,
      symbol: coin,
      autoSubscribe: isAutomatic,
      ...(positionId && { positionId }),
    },
    read: readPosition,
    find: findSubscription(wanted),
  };
}

export interface Redemption {
  readonly position: EarnPosition;
  readonly amount: Decimal;
}

const wantedOf = ({ position, amount }: Redemption) => ({
  positionId: position.positionId,
  amount: redemptionSent(amount).toString(),
  shown: { coin: position.symbol, product: position.productName },
});

export const REDEMPTION = 'earnRedemption';

/** Takes coins out of a position, to the spot account. */
export const redemption = (wanted: Redemption): Action<unknown> => ({
  key: REDEMPTION,
  path: '/api/earn/position/redeem',
  body: {
    positionId: wanted.position.positionId,
    redeemAmount: redemptionSent(wanted.amount).toNumber(),
  },
  read: anything,
  find: findRedemptions([wantedOf(wanted)]),
});

/** What has become of each of several. */
const readResults = record({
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

export type RedemptionResults = ReturnType<typeof readResults>;

/** The same for several positions; each is redeemed or refused by itself. */
export const redemptions = (wanted: readonly Redemption[]): Action<RedemptionResults> => ({
  key: REDEMPTION,
  path: '/api/earn/position/batch-redeem',
  body: {
    items: wanted.map(({ position, amount }) => ({
      positionId: sentId(position.positionId),
      redeemAmount: redemptionSent(amount).toNumber(),
    })),
  },
  read: readResults,
  find: findRedemptions(wanted.map(wantedOf)),
});

/** Lets idle coins go into their flexible product by themselves, or no longer. */
export const switchAutoSubscription = (change: SwitchChange): Action<unknown> => ({
  key: AUTO_SUBSCRIPTION,
  path: '/api/earn/auto-subscribe/config',
  body: {
    type: change.coin === undefined ? 'GLOBAL' : 'SYMBOL',
    enabled: change.isOn,
    ...(change.coin !== undefined && { symbol: change.coin }),
  },
  read: anything,
  find: findSwitched(change),
});
