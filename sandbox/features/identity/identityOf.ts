import type { Account } from '../../accounts';
import type { Exchange } from '../../Exchange';
import type { Photo } from '../../http/readPhoto';
import { profileOf } from '../session';
import { defineAccountState, defineExchangeState } from '../state';

/**
 * Amount in USDT by which a verified identity raises the withdrawal limit of the membership level.
 */
export const IDENTITY_EXTRA_LIMIT_USDT = 50_000;

/** Values of `status` in the verification records. */
export const IdentityReview = { none: 0, passed: 1, underReview: 2, refused: 3 } as const;
export type IdentityReview = (typeof IdentityReview)[keyof typeof IdentityReview];

/** Documents that the user has submitted, and the state of their review. */
export const identityOf = defineAccountState('identity', () => ({
  review: IdentityReview.none as IdentityReview,
  documents: null as Readonly<Record<string, string>> | null,
  /** Uploaded photos by their path at the exchange. */
  photos: new Map<string, Photo>(),
}));

export const identityRules = defineExchangeState('identity rules', () => ({
  /** Whether an outside provider checks the documents instead of the exchange's own staff. */
  checkedByProvider: false,
  depositsNeedIdentity: false,
}));

export const hasPassedIdentity = (exchange: Exchange, account: Account) =>
  profileOf(exchange, account).authLevel >= 1;

export const mayDeposit = (exchange: Exchange, account: Account) =>
  !identityRules(exchange).depositsNeedIdentity || hasPassedIdentity(exchange, account);

/**
 * Sets the state of the review. The withdrawal limit and the right to deposit change immediately.
 */
export function setIdentityReview(exchange: Exchange, account: Account, review: IdentityReview) {
  identityOf(exchange, account).review = review;
  Object.assign(profileOf(exchange, account), {
    authLevel: review === IdentityReview.passed ? 1 : 0,
    notPassReason: review === IdentityReview.refused ? 'The photos are blurred' : '',
  });
}
