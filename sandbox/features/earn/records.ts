import { inLanguage } from '../../http/inLanguage';
import { dateField, optionalText, textField } from '../../http/readBody';
import { readPage } from '../../http/readPage';
import { forSignedIn, type Route, type SignedInCall } from '../../http/route';
import type { LedgerRecord } from '../../ledger/Ledger';
import { END_OF_TERM_KIND, INTEREST_KIND, isInterest, LAST_INTEREST_KIND } from './interest';
import { findPosition } from './positionResponses';
import { type EarnPosition, isRecordOf, positionsOf } from './positions';
import { coinIcon, typeOf } from './productResponses';
import { nameOf } from './products';
import { pendingRedemptions } from './redeem';

const TRANSACTION_NAMES = {
  SUBSCRIBE: { en: 'Subscription', zh: '申购' },
  PRINCIPAL_REPAY: { en: 'Principal returned', zh: '本金返还' },
  INTEREST_REPAY: { en: 'Interest', zh: '利息收益' },
  PRINCIPAL_AND_INTEREST_REPAY: { en: 'Principal and interest returned', zh: '本金及收益返还' },
};

function transactionTypeOf({ kind, amount }: LedgerRecord): keyof typeof TRANSACTION_NAMES {
  if (kind === INTEREST_KIND) return 'INTEREST_REPAY';
  if (kind === END_OF_TERM_KIND) return 'PRINCIPAL_AND_INTEREST_REPAY';
  return amount.gt(0) ? 'SUBSCRIBE' : 'PRINCIPAL_REPAY';
}

/** Returns the requested page, newest records first. */
function pageOf(
  { exchange, body }: SignedInCall,
  records: readonly LedgerRecord[],
  toResponse: (record: LedgerRecord) => object,
) {
  const page = readPage(body, { numberField: 'current', sizeField: 'size', hasPageInfo: true });
  const from = body.startTime ? dateField(body, 'startTime') : 0;
  const to = body.endTime ? dateField(body, 'endTime') : exchange.now();
  const found = records
    .filter(({ time }) => time >= from && time <= to)
    .toReversed()
    .sort((one, other) => other.time - one.time);
  return {
    total: found.length,
    pages: page.pageCountOf(found),
    size: page.size,
    current: page.number,
    records: page.of(found).map(toResponse),
  };
}

/**
 * Returns the history of these positions. The last interest of a term has no record of its own: it
 * is part of the payout.
 */
function transactionHistory(call: SignedInCall, positions: readonly EarnPosition[]) {
  const { exchange, account, body } = call;
  const type = textField(body, 'type');
  const coin = optionalText(body, 'symbol');
  const pending = pendingRedemptions(exchange, account);
  const positionOf = (record: LedgerRecord) =>
    positions.find((position) => isRecordOf(position)(record));
  const records = exchange.ledger
    .recordsOf(account)
    .filter((record) => record.kind !== LAST_INTEREST_KIND && positionOf(record))
    .filter((record) => !coin || record.coin === coin)
    .filter((record) => type === 'ALL' || transactionTypeOf(record) === type);
  return pageOf(call, records, (record) => {
    const { id, product } = positionOf(record) as EarnPosition;
    const transactionType = transactionTypeOf(record);
    return {
      id: String(record.id),
      positionId: id,
      createTime: new Date(record.time).toISOString(),
      coin: record.coin,
      icon: coinIcon(call, record.coin),
      amount: record.amount.abs().toString(),
      income: record.amount.gt(0),
      status: pending.has(record.id) ? 'PENDING' : 'SUCCESS',
      transactionType,
      transactionTypeDesc: inLanguage(call, TRANSACTION_NAMES[transactionType]),
      productType: typeOf(product),
      productName: inLanguage(call, nameOf(product)),
      remark: '',
    };
  });
}

function interestHistory(call: SignedInCall) {
  const position = findPosition(call, call.body.positionId);
  const records = call.exchange.ledger
    .recordsOf(call.account)
    .filter((record) => isInterest(record) && isRecordOf(position)(record));
  return pageOf(call, records, ({ time, amount, coin }) => ({
    positionId: position.id,
    settlementTime: new Date(time).toISOString(),
    amount: amount.toString(),
    coin,
  }));
}

const postRoute = (path: string, handle: (call: SignedInCall) => unknown) =>
  forSignedIn('POST', `/api/earn/position/${path}`, handle);

export const recordRoutes: readonly Route[] = [
  postRoute('user-transaction-history', (call) =>
    transactionHistory(call, positionsOf(call.exchange, call.account)),
  ),
  postRoute('transaction-history', (call) =>
    transactionHistory(call, [findPosition(call, call.body.positionId)]),
  ),
  postRoute('interest-settlement', interestHistory),
];
