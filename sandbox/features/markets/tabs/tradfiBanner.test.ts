import { expect, it } from 'vitest';
import { stockSession } from './tradfiBanner';

it.each([
  ['early on Monday', '2026-02-16T03:00Z', 'CLOSED', 'BEFORE_MARKET', '02-16', '02-16'],
  ['shortly before it opens', '2026-02-16T13:45Z', 'PRE_OPEN', 'BEFORE_MARKET', '02-16', '02-16'],
  ['during trading hours', '2026-02-16T15:00Z', 'OPEN', '', '02-17', '02-16'],
  ['on Friday evening', '2026-02-20T22:00Z', 'CLOSED', 'AFTER_MARKET', '02-23', '02-23'],
  ['on Sunday', '2026-02-22T15:00Z', 'CLOSED', 'WEEKEND', '02-23', '02-23'],
])(
  '%s, returns whether the stock market is open, and when it opens and closes next',
  (_when, now, status, closedReason, opens, closes) => {
    const session = stockSession(Date.parse(now));
    expect(session).toMatchObject({ status, closedReason });
    expect(new Date(session.nextOpenTime).toISOString()).toBe(`2026-${opens}T14:30:00.000Z`);
    expect(new Date(session.nextCloseTime).toISOString()).toBe(`2026-${closes}T21:00:00.000Z`);
  },
);
