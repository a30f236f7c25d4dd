import { QueryClient } from '@tanstack/react-query';
import { expect, test, vi } from 'vitest';
import { connectTo } from '@/net/http/testing/connectTo';
import { signInTo } from '@/session/testing/signInTo';
import { readForcedResponses } from '../../../../sandbox/http/readForcedResponses';
import { startTestExchange } from '../../../../sandbox/testing';
import { prependZeroDay, profitCurveQuery } from './statistics';

const today = new Date('2025-03-01T05:00:00Z');
const day = (date: string, value = '5') => ({ date, value });

test.each([
  ['no points', [], [day('2025-02-28', '0'), day('2025-03-01', '0')]],
  ['one point', [day('2025-01-01')], [day('2024-12-31', '0'), day('2025-01-01')]],
  ['one point without a date', [day('')], [day('2025-02-28', '0'), day('')]],
  ['two points', [day('2025-01-01'), day('2025-01-02')], [day('2025-01-01'), day('2025-01-02')]],
])('adds starting points only to curves with fewer than two points: %s', (_, days, expected) => {
  expect(prependZeroDay(days, today)).toEqual(expected);
});

test.each([null, {}, { profitAmount: null }])(
  'shows a flat line at zero for the response %j',
  async (data) => {
    for (const method of ['debug', 'warn'] as const) vi.spyOn(console, method).mockReturnValue();
    const server = await startTestExchange();
    await connectTo(server);
    await signInTo(server);
    const path = '/follow/statistics/leader/profit/amount';
    server.exchange().conditions.forcedResponses = readForcedResponses([{ path, code: '0', data }]);
    const days = await new QueryClient().fetchQuery(profitCurveQuery('7', 7));
    expect(days.map(({ value }) => value)).toEqual(['0', '0']);
    await server.close();
  },
);
