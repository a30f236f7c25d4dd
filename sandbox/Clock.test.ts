import { afterEach, expect, it, vi } from 'vitest';
import { HOUR, MINUTE } from '@/lib/dates';
import { Exchange } from './Exchange';
import { spotOrdersOf } from './features/spot/SpotOrders';

const START = Date.UTC(2026, 4, 20, 12, 30);

afterEach(() => vi.restoreAllMocks());

it('runs periodic tasks at every full hour when the clock is moved forward, even if one of them fails', () => {
  const logError = vi.spyOn(console, 'error').mockImplementation(() => {});
  const exchange = new Exchange({ now: () => START });
  const runs: string[] = [];
  vi.spyOn(spotOrdersOf(exchange), 'match').mockImplementation(() => {
    runs.push(new Date(exchange.now()).toISOString().slice(11, 16));
    throw new Error('one order is broken');
  });
  exchange.clock.after(HOUR, () => runs.push('done'));
  exchange.clock.advance(2 * HOUR + 15 * MINUTE);
  expect(runs).toEqual(['13:00', 'done', '14:00', '14:45']);
  return vi.waitFor(() => expect(logError).toHaveBeenCalledTimes(3));
});
