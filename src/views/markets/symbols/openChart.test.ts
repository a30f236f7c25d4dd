/*
 * Checks that `openChart` drops its navigation when the user moves on during the symbol check, and
 * that it navigates when they stay.
 */
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { currentLocation, go } from '@/navigation';
import { connectTo } from '@/net/http/testing/connectTo';
import { frontLayers } from '@/ui-kit/overlays/openOverlay';
import { startTestExchange, type TestExchange } from '../../../../sandbox/testing';
import { openChart } from './openChart';

let exchange: TestExchange;
beforeAll(async () => {
  exchange = await startTestExchange();
  await connectTo(exchange);
});
afterAll(() => exchange.close());

test("doesn't open the chart if the user has gone to another page while the symbol was being checked", async () => {
  vi.spyOn(console, 'debug').mockImplementation(() => {});
  go('/main');
  // Not awaited yet, so that the visit can change while the check is still running.
  const pendingChart = openChart({ market: 'spot', symbol: 'BTCUSDT' });
  // Simulates that the user opens another page.
  frontLayers.setState({ visit: 'another page' });
  await pendingChart;
  expect(currentLocation()).toBe('/main');

  // The same call without a page change does navigate, which shows that the first one stopped
  // because of the change.
  void openChart({ market: 'spot', symbol: 'BTCUSDT' });
  await expect.poll(currentLocation).toBe('/coinKline/spot');
});
