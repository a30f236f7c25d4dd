/*
 * Answers a signed-in user's requests about their earn positions: a summary, a list and the
 * details of one. Nothing is stored here. Amounts, income and status are worked out from the
 * ledger on each request, so they are as recent as the last interest run.
 */
import { DAY } from '@/lib/dates';
import type { Exchange } from '../../Exchange';
import { inLanguage } from '../../http/inLanguage';
import { refusals } from '../../http/refusals';
import { forSignedIn, type Route, type SignedInCall } from '../../http/route';
import { sumOf } from '../../ledger/sumOf';
import { moneyText, worthOf } from '../assets/accounts/worth';
import { isAutomatic } from './autoSubscription';
import { isInterest } from './interest';
import { amountIn, type Position, positionsOf, recordsIn } from './positions';
import { coinIcon, typeOf } from './productAnswers';
import { isFlexible, nameOf } from './products';

/**
 * Undefined comes from a position without a current term. A time of 0 also gives null.
 */
const dateText = (time: number | null | undefined) => (time ? new Date(time).toISOString() : null);

/**
 * Days are counted from the Unix epoch, so this is midnight in UTC: 15:00 gives 00:00 of the same
 * day, and midnight gives itself.
 */
const lastMidnight = ({ now }: Exchange) => Math.floor(now() / DAY) * DAY;

export function tellPosition(call: SignedInCall, position: Position) {
  const { exchange, account } = call;
  const { id, product, term, openedAt } = position;
  const total = amountIn(exchange, account, position);
  const interest = recordsIn(exchange, account, position).filter(isInterest);
  // An exact match works because daily interest is dated to the midnight that ends its day,
  // however late it is booked.
  const latest = interest.filter(({ time }) => time === lastMidnight(exchange));
  const amount = (records: typeof interest) => sumOf(records, (one) => one.amount).toString();
  // Income counts interest records only, so it remains after the coins have left. The status
  // depends on the amount alone: a position that was never funded is also `REDEEMED`.
  return {
    positionId: id,
    productId: product.id,
    productName: inLanguage(call, nameOf(product)),
    productType: typeOf(product),
    annualRate: product.annualRate.toString(),
    totalAmount: total.toString(),
    cumulativeIncome: amount(interest),
    yesterdayIncome: amount(latest),
    autoReinvest: position.reinvests,
    autoSubscribe: isFlexible(product) && isAutomatic(exchange, account, product.coin),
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

/** Only the user's own. Ids arrive as numbers or as texts. */
export function positionWith({ exchange, account }: SignedInCall, id: unknown): Position {
  // Searching only this account's positions means that another user's ID is refused just like an
  // unknown one.
  const position = positionsOf(exchange, account).find((one) => one.id === String(id));
  if (!position) throw refusals.noSuchEarnPosition();
  return position;
}

/** Those that hold something; the others are still known by their ids. */
const held = (call: SignedInCall) =>
  positionsOf(call.exchange, call.account)
    .map((position) => tellPosition(call, position))
    .filter(({ status }) => status === 'HOLDING');

/** All positions together, and the interest of the last midnight at its price. */
function summary({ exchange, account }: SignedInCall) {
  const { btc, usdt } = worthOf(exchange, account, ['earn']);
  const latest = exchange.ledger
    .recordsOf(account)
    .filter((record) => isInterest(record) && record.time === lastMidnight(exchange));
  // Amounts in different coins can only be added after conversion at each record's own price. A
  // record without a price counts as zero.
  return {
    totalAssetInBtc: moneyText(btc),
    totalAssetInUsdt: moneyText(usdt),
    yesterdayIncome: moneyText(sumOf(latest, ({ amount, price }) => amount.times(price ?? 0))),
  };
}

export const positionRoutes: readonly Route[] = [
  forSignedIn('GET', '/api/earn/account/summary', summary),
  forSignedIn('GET', '/api/earn/position/list', held),
  forSignedIn('GET', '/api/earn/position/detail', (call) =>
    tellPosition(call, positionWith(call, call.query.positionId)),
  ),
];
