/*
 * Runs `offerUpdate` against a test exchange whose scenario decides what is announced, and counts
 * the overlays that open. A subscriber removes each offer at once, so the awaited calls resolve
 * without a user.
 */
import { afterAll, beforeAll, beforeEach, expect, test } from 'vitest';
import { connectTo } from '@/net/http/testing/connectTo';
import { readIntSetting, resetKvStore } from '@/platform/storage';
import { openedOverlays } from '@/ui-kit/overlays/openOverlay';
import { beginScenario } from '../../../sandbox/scenarios';
import { startTestExchange, type TestExchange } from '../../../sandbox/testing';
import { offerUpdate, updateCheck } from '.';

let exchange: TestExchange;
beforeAll(async () => {
  exchange = await startTestExchange();
  await connectTo(exchange);
});
afterAll(() => exchange.close());

let offers = 0;
// Counts every offer, and dismisses it.
openedOverlays.subscribe(([offer]) => {
  // The list can be empty, or its first overlay already closed; neither is a new offer.
  if (!offer?.open) return;
  offers += 1;
  // Removing an offer doesn't accept it, so `offerUpdate` stores its build as dismissed if the
  // trigger was the start.
  offer.remove();
});
// Dismissed and known builds are kept in the key-value store, so without the reset one test would
// suppress or cause offers in the next.
beforeEach(async () => {
  offers = 0;
  await resetKvStore();
});

/**
 * Starts run one after another, because a second call for the same trigger returns false while the
 * first check is running.
 */
const countOffersAfterStarts = async (count: number) => {
  for (let start = 0; start < count; start++) await offerUpdate('appStart');
  return offers;
};

test('offers a new version once at start-up, and again when the user checks for updates', async () => {
  beginScenario(exchange.exchange(), 'update offered', {});
  expect(await countOffersAfterStarts(2)).toBe(1);
  expect(readIntSetting('APP_UPGRADE_NOT_SHOW_AGAIN_KEY', 0)).toBe(95);
  // False means that the installed version can still be used, not that nothing was offered: the
  // count rises to 2.
  expect(await offerUpdate('settings')).toBe(false);
  expect(offers).toBe(2);
  expect(updateCheck.getState()).toEqual({ runningFor: null, hasNewVersion: true });
});

test('offers a mandatory update at every start', async () => {
  beginScenario(exchange.exchange(), 'update forced', {});
  expect(await countOffersAfterStarts(2)).toBe(2);
  expect(await offerUpdate('appStart')).toBe(true);
});

test('offers nothing if the app is up to date', async () => {
  beginScenario(exchange.exchange(), 'default', {});
  expect(await countOffersAfterStarts(1)).toBe(0);
  expect(updateCheck.getState().hasNewVersion).toBe(false);
});

test("offers a known update even if the exchange can't be reached, but never as mandatory", async () => {
  beginScenario(exchange.exchange(), 'update forced', {});
  expect(await offerUpdate('appStart')).toBe(true);
  beginScenario(exchange.exchange(), 'no network', {});
  // The stored copy has `forceUpdate` set to false, so the result differs from the start above
  // although the version is the same.
  expect(await offerUpdate('settings')).toBe(false);
  expect(updateCheck.getState().hasNewVersion).toBe(true);
  expect(offers).toBe(2);
});
