/*
 * Checks how raw spot records are read and which of them a date range lets through. The reading
 * tests pass plain objects to `readFundRecord` and compare only the fields they name. The others
 * call `isWithin` with a bare time, so no server or query client is involved.
 */
import { expect, test } from 'vitest';
import { endOfDay } from '@/lib/dates';
import { fundRecordId, readFundRecord } from './FundRecord';
import { isWithin } from './fundRecordsQuery';

// The same state number means something else for each type: 0 is pending for a deposit, completed
// for an internal transfer and paying for a futures transfer. The last row differs from the first
// only in case, and `fundKindOf` compares exactly, so 'deposit' is unknown.
test.each([
  ['DEPOSIT', 0, 'externalDeposit', 'pending'],
  ['DEPOSIT', 1, 'externalDeposit', 'completed'],
  ['DEPOSIT', -1, 'externalDeposit', 'abnormal'],
  ['DEPOSIT', undefined, 'externalDeposit', 'pending'],
  ['WITHDRAW', undefined, 'withdrawalRecord', 'pending'],
  ['WITHDRAW', 'odd', 'withdrawalRecord', 'abnormal'],
  ['WITHDRAW', 6, 'withdrawalRecord', 'canceled'],
  ['WITHDRAW', 7, 'withdrawalRecord', 'abnormal'],
  ['INNER_OUT', 0, 'internalTransferOut', 'completed'],
  ['CO_TRANSFER', 0, 'futureTransfer', 'paying'],
  ['CO_TRANSFER', undefined, 'futureTransfer', 'abnormal'],
  ['LEVER_TRANSFER', 0, 'leverageTransfer', 'paidFailed'],
  ['deposit', 0, 'unknown', 'completed'],
])('reads %s with state %s as %s, %s', (recordType, state, kind, status) => {
  const fields = { id: 7, coinSymbol: 'BTC', changeAmount: '-0.5', recordType, state };
  expect(readFundRecord(fields)).toMatchObject({ kind, status, changeTimestamp: -1 });
});

test('replaces missing and unreadable fields by empty values, and keeps all others', () => {
  const odd = { remark: { text: 'Hi' }, confirmations: '3/6', changeAmount: 'many', txid: 12 };
  // Has 19 digits, more than a JavaScript number holds exactly, so the ID has to stay text.
  const id = '1234567890123456789';
  const fields = { id, coinSymbol: 'BTC', recordType: 'DEPOSIT', counterpartyUid: 0, ...odd };
  // An unreadable amount becomes null, while the missing one below becomes '0'.
  expect(readFundRecord(fields)).toMatchObject({
    ...{ id, changeAmount: null, fee: '0', remark: '', txid: '12', counterpartyUid: '' },
  });
  expect(readFundRecord({ coinSymbol: 'BTC' })).toMatchObject({ id: '', changeAmount: '0' });
  expect(() => readFundRecord({})).toThrow('a record with a coin or a kind');
});

test('distinguishes records without IDs by their positions', () => {
  const fields = { coinSymbol: 'BTC', recordType: 'TRADE' };
  // Both records are equal, so only the position passed as second argument can make their IDs
  // differ.
  const ids = [7, 8].map((place) => fundRecordId(readFundRecord(fields, place)));
  expect(new Set(ids).size).toBe(2);
});

test.each([
  ['the evening before', '2026-05-19T23:59:59.999', false],
  ['the first moment of the day', '2026-05-20T00:00:00', true],
  ['the last moment of the day', '2026-05-20T23:59:59.999', true],
  ['the next morning', '2026-05-21T00:00:00', false],
])("filters by the user's local day: a record from %s, %s, is shown: %s", (_, time, isVisible) => {
  // Months count from 0, so 4 is May. The times in the table have no offset and are parsed as
  // local time too, so the cases hold in every time zone.
  const start = new Date(2026, 4, 20);
  const day = { start, end: endOfDay(start) };
  expect(isWithin(day)({ changeTimestamp: Date.parse(time) })).toBe(isVisible);
});

// The last value is 20 May 2026 in seconds. Compared as milliseconds it would fall in January 1970
// and be filtered out.
test.each([-1, 0, 1_779_235_200])(
  'shows a record whose time (%s) is not in milliseconds, whatever the filter',
  (changeTimestamp) => {
    const start = new Date(2026, 4, 20);
    expect(isWithin({ start, end: endOfDay(start) })({ changeTimestamp })).toBe(true);
  },
);
