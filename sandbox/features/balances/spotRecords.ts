/*
 * Answers a request for the history of the spot account with one page of ledger records. They are
 * narrowed by wallet and time, put into the client's format, then filtered by coin and type, and
 * turned round before the page is cut.
 */
import { badParameter, integerField, optionalText, textField } from '../../http/readBody';
import type { SignedInCall } from '../../http/route';
import type { LedgerRecord } from '../../ledger/Ledger';
import { DAY } from '../../markets/PricePath';

/** What the ledger calls a move, in the words of the records of the spot account. */
const TYPES: Readonly<Record<string, string>> = {
  transfer: 'CO_TRANSFER',
  'earn transfer': 'EX_TRANSFER',
  'spot trade': 'TRADE',
  gift: 'PRESENT',
};

/**
 * A kind that `TYPES` doesn't list gets an empty `recordType`: it shows up in an unfiltered list,
 * but no type filter finds it.
 */
const spotRecord = ({ id, time, coin, amount, kind, fee }: LedgerRecord) => ({
  id,
  coinSymbol: coin,
  changeTypeDesc: '',
  changeType: kind,
  changeAmount: amount.toString(),
  changeTimestamp: time,
  stateDesc: '',
  recordType: TYPES[kind] ?? '',
  state: 1,
  fee: fee.toString(),
});

function dayField(body: Record<string, unknown>, name: string): number {
  const time = Date.parse(textField(body, name));
  if (Number.isNaN(time)) throw badParameter(name);
  return time;
}

/** What has come into the spot account and left it, the latest first: `POST …/spot/getRecordList`. */
export function spotRecords({ exchange, account, body }: SignedInCall) {
  const coin = optionalText(body, 'coinSymbol');
  const type = optionalText(body, 'recordType');
  // A day is added so that the last day counts in full: the same date as start and end covers 24
  // hours.
  const [from, to] = [dayField(body, 'startTime'), dayField(body, 'endTime') + DAY];
  const page = integerField(body, 'pageNum', 1);
  const size = integerField(body, 'pageSize', 10);
  const found = exchange.ledger
    .recordsOf(account)
    .filter(({ wallet, time }) => wallet === 'spot' && time >= from && time < to)
    .map(spotRecord)
    .filter((record) => !coin || record.coinSymbol === coin)
    .filter((record) => !type || record.recordType === type)
    .reverse();
  // Pages count from 1, so page 2 of size 10 is `slice(10, 20)`. `total` counts the matches on all
  // pages.
  return { records: found.slice((page - 1) * size, page * size), total: found.length };
}
