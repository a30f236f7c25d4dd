import type { Account } from '../../accounts';
import type { Exchange } from '../../Exchange';
import type { Photo } from '../../http/readPhoto';
import { profileOf } from '../session';
import { accountState, exchangeState } from '../state';

/** What passing the check adds to the allowance of the membership level, in USDT. */
export const IDENTITY_QUOTA = 50_000;

/** As the records number them. */
export const Review = { none: 0, passed: 1, waiting: 2, refused: 3 } as const;
export type Review = (typeof Review)[keyof typeof Review];

/** What has been sent in, and what became of it. */
export const identityOf = accountState('identity', () => ({
  review: Review.none as Review,
  papers: null as Readonly<Record<string, string>> | null,
  /** By the path that the exchange has stored them under. */
  photos: new Map<string, Photo>(),
}));

export const identityRules = exchangeState('identity rules', () => ({
  /** The provider looks at the papers, in place of the exchange's own people. */
  byProvider: false,
  depositsNeedIdentity: false,
}));

export const hasPassedIdentity = (exchange: Exchange, account: Account) =>
  profileOf(exchange, account).authLevel >= 1;

export const mayDeposit = (exchange: Exchange, account: Account) =>
  !identityRules(exchange).depositsNeedIdentity || hasPassedIdentity(exchange, account);

/** Ends a review; the allowance and the right to deposit follow at once. */
export function decide(exchange: Exchange, account: Account, review: Review) {
  identityOf(exchange, account).review = review;
  Object.assign(profileOf(exchange, account), {
    authLevel: review === Review.passed ? 1 : 0,
    notPassReason: review === Review.refused ? 'The photos are blurred' : '',
  });
}
