/*
 * Builds the responses about a user's earn positions. The list and the detail route share one
 * record format, which combines the stored position with sums over its ledger records. The summary
 * skips the positions and reads the account's ledger directly, since it adds up several coins.
 * None of the routes pays interest, so they show what has been booked so far.
 */
import { DAY } from '@/lib/dates';
import type { Exchange } from '../../Exchange';
import { inLanguage } from '../../http/inLanguage';
import { refusals } from '../../http/refusals';
import { forSignedIn, type Route, type SignedInCall } from '../../http/route';
import { sumOf } from '../../ledger/sumOf';
import { moneyText, worthOf } from '../assets/accounts/worth';
import { isAutoSubscribed } from './autoSubscription';
import { isInterest } from './interest';
import { amountInPosition, type EarnPosition, positionsOf, recordsIn } from './positions';
import { coinIcon, typeOf } from './productResponses';
import { isFlexible, nameOf } from './products';

/**
 * Accepts undefined because `term?.end` has no value for flexible positions and for fixed ones
 * whose last term has ended.
 */
const dateText = (time: number | null | undefined) => (time ? new Date(time).toISOString() : null);

const lastMidnight = ({ now }: Exchange) => Math.floor(now() / DAY) * DAY;

export function earnPositionRecord(call: SignedInCall, position: EarnPosition) {
  const { exchange, account } = call;
  const { id, product, term, openedAt } = position;
  const total = amountInPosition(exchange, account, position);
  // Interest that was paid out still counts. For example, a fixed position with 500 of principal
  // and 2 of interest ends with the records +500, +2 and −502: the total is 0 and the status
  // `REDEEMED`, but the cumulative income stays 2.
  const interest = recordsIn(exchange, account, position).filter(isInterest);
  // Empty if nothing was paid at that midnight, which gives an income of 0. A fixed term has one
  // payment at its end, so the interest of the whole term appears here at once.
  const latest = interest.filter(({ time }) => time === lastMidnight(exchange));
  const sumAmounts = (records: typeof interest) =>
    sumOf(records, (record) => record.amount).toString();
  return {
    positionId: id,
    productId: product.id,
    productName: inLanguage(call, nameOf(product)),
    productType: typeOf(product),
    annualRate: product.annualRate.toString(),
    totalAmount: total.toString(),
    cumulativeIncome: sumAmounts(interest),
    yesterdayIncome: sumAmounts(latest),
    autoReinvest: position.reinvests,
    autoSubscribe: isFlexible(product) && isAutoSubscribed(exchange, account, product.coin),
    purchaseSource: 'SPOT',
    status: total.gt(0) ? 'HOLDING' : 'REDEEMED',
    firstPurchaseTime: dateText(openedAt),
    principalReleaseTime: dateText(term?.end),
    createTime: dateText(openedAt),
    symbol: product.coin,
    settleSymbol: product.coin,
    icon: coinIcon(call, product.coin),
  };
}

/** Finds a position of the user. Requests send its ID as a number or as text. */
export function findPosition({ exchange, account }: SignedInCall, id: unknown): EarnPosition {
  // Stored IDs are texts, so 10001 has to become "10001" to match. A missing ID becomes
  // "undefined", matches nothing and is refused.
  const position = positionsOf(exchange, account).find((candidate) => candidate.id === String(id));
  if (!position) throw refusals.noSuchEarnPosition();
  return position;
}

/** Excludes empty positions. Those can still be requested by ID. */
const listPositions = (call: SignedInCall) =>
  positionsOf(call.exchange, call.account)
    .map((position) => earnPositionRecord(call, position))
    .filter(({ status }) => status === 'HOLDING');

/**
 * Returns the value of all positions, and the interest that was paid at the last midnight (UTC), at
 * the prices of that time.
 */
function summary({ exchange, account }: SignedInCall) {
  const { btc, usdt } = worthOf(exchange, account, ['earn']);
  // Both kinds of interest count, including the last interest of a term whose payout has already
  // moved to the spot wallet.
  const latest = exchange.ledger
    .recordsOf(account)
    .filter((record) => isInterest(record) && record.time === lastMidnight(exchange));
  return {
    totalAssetInBtc: moneyText(btc),
    totalAssetInUsdt: moneyText(usdt),
    yesterdayIncome: moneyText(sumOf(latest, ({ amount, price }) => amount.times(price ?? 0))),
  };
}

/**
 * The detail route also returns empty positions, which the list leaves out.
 */
export const positionRoutes: readonly Route[] = [
  forSignedIn('GET', '/api/earn/account/summary', summary),
  forSignedIn('GET', '/api/earn/position/list', listPositions),
  forSignedIn('GET', '/api/earn/position/detail', (call) =>
    earnPositionRecord(call, findPosition(call, call.query.positionId)),
  ),
];
