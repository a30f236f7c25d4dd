/*
 * Checks which phase `marketSession` derives from the exchange's status, the reason for the
 * closure and the clock, and which time it counts down to. Each case changes a few fields of one
 * closed banner and passes its own `now`, so the real clock plays no part.
 */
import { expect, test } from 'vitest';
import { HOUR } from '@/lib/dates';
import { marketSession } from './marketSession';

/**
 * Months count from 0, so 1 is February.
 */
const MONDAY = Date.UTC(2026, 1, 16);
/**
 * 14:30 UTC.
 */
const OPENS = MONDAY + 14.5 * HOUR;

const banner = {
  status: 'CLOSED',
  statusText: 'Closed',
  closedReason: 'BEFORE_MARKET',
  nextOpenTime: OPENS,
  nextCloseTime: OPENS + 6.5 * HOUR,
  dataTime: null,
  dataMode: '',
  upCount: 0,
  downCount: 0,
  totalTurnover: '',
};

// The first two rows enclose the limit of `preOpen`: exactly 4.5 hours before the opening belongs
// to it, one second earlier is still `closed`.
test.each([
  ['at night', {}, OPENS - 4.5 * HOUR - 1000, 'closed'],
  ['in the hours before it opens', {}, OPENS - 4.5 * HOUR, 'preOpen'],
  ['when the opening is announced', { status: 'PRE_OPEN' }, OPENS - HOUR, 'upcoming'],
  ['in the evening', { closedReason: 'AFTER_MARKET' }, MONDAY + 22 * HOUR, 'closed'],
  ['on a Sunday, whatever reason the exchange gives', {}, MONDAY - HOUR, 'rest'],
  ['on a holiday', { closedReason: 'HOLIDAY' }, OPENS - HOUR, 'rest'],
  [
    'unless it is closed for an unknown reason',
    { closedReason: 'STRIKE' },
    OPENS - HOUR,
    undefined,
  ],
])('recognises the phase of the stock market %s', (_when, fields, now, phase) => {
  // `?.` turns a null session into undefined, which the last row expects.
  expect(marketSession({ ...banner, ...fields }, now)?.phase).toBe(phase);
});

test('counts down to the closing while the market is open, unless the closing time is unknown', () => {
  const open = { ...banner, status: 'OPEN' };
  expect(marketSession(open, OPENS)).toMatchObject({ phase: 'open', timeLeft: 6.5 * HOUR });
  expect(marketSession({ ...open, nextCloseTime: null }, OPENS)).toBeNull();
});
