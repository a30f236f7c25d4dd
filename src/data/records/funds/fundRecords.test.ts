import { expect, test } from 'vitest';
import { endOfDay } from '@/lib/dates';
import { readFundRecord } from './FundRecord';
import { isWithin } from './fundRecordList';

test.each([
  ['DEPOSIT', 0, 'externalDeposit', 'pending'],
  ['DEPOSIT', 1, 'externalDeposit', 'completed'],
  ['DEPOSIT', -1, 'externalDeposit', 'abnormal'],
  ['WITHDRAW', 6, 'withdrawalRecord', 'canceled'],
  ['WITHDRAW', 7, 'withdrawalRecord', 'abnormal'],
  ['INNER_OUT', 0, 'internalTransferOut', 'completed'],
  ['CO_TRANSFER', 0, 'futureTransfer', 'paying'],
  ['LEVER_TRANSFER', 0, 'leverageTransfer', 'paidFailed'],
  ['deposit', 0, 'unknown', 'completed'],
])('%s with state %s is %s, %s', (recordType, state, kind, status) => {
  const sent = { id: 7, coinSymbol: 'BTC', changeAmount: '-0.5', recordType, state };
  expect(readFundRecord(sent)).toMatchObject({ kind, status, changeTimestamp: -1 });
});

test('a record whose amount cannot be read is no record', () => {
  const sent = { id: 7, coinSymbol: 'BTC', changeAmount: 'many' };
  expect(() => readFundRecord(sent)).toThrow('changeAmount');
});

test('a detail that cannot be read hides nothing else', () => {
  const odd = { remark: { text: 'Hi' }, counterpartyUid: 'u7', confirmations: '3/6', txid: 12 };
  const sent = { id: 7, coinSymbol: 'BTC', changeAmount: '-0.5', recordType: 'DEPOSIT', ...odd };
  expect(readFundRecord(sent)).toMatchObject({ changeAmount: '-0.5', remark: '', txid: '12' });
});

test.each([
  ['the evening before', '2026-05-19T23:59:59.999', false],
  ['its first moment', '2026-05-20T00:00:00', true],
  ['its last one', '2026-05-20T23:59:59.999', true],
  ['the next morning', '2026-05-21T00:00:00', false],
])('of the records that came for a day %s is shown: %s', (_, time, isShown) => {
  const start = new Date(2026, 4, 20);
  const day = { start, end: endOfDay(start) };
  expect(isWithin(day)({ changeTimestamp: Date.parse(time) })).toBe(isShown);
  expect(isWithin(day)({ changeTimestamp: -1 })).toBe(true);
});
