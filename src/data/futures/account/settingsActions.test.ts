import { QueryClient } from '@tanstack/react-query';
import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { sendOnce } from '@/data/sending';
import { anyTime } from '@/data/sending/testing/anyTime';
import { anything } from '@/lib/read';
import { post } from '@/net/http';
import { connectTo } from '@/net/http/testing/connectTo';
import { signInTo } from '@/session/testing/signInTo';
import { l10nTranslate } from '@/texts';
import { toastStore } from '@/ui-kit/Toast/showToast';
import { beginScenario } from '../../../../sandbox/scenarios';
import { startTestExchange, type TestExchange } from '../../../../sandbox/testing';
import type { FuturesUserConfig } from './FuturesUserConfig';
import { futuresSettingsLookUp } from './settings.lookUp';
import { changeGeneralSettingsAction } from './settingsActions';
import type { Contract } from './settingsQueries';

const contract = { symbol: 'BTCUSDT', record: { id: 1, maxLever: 125 } } as Contract;
let server: TestExchange;

beforeAll(async () => {
  for (const method of ['debug', 'warn', 'error'] as const) {
    vi.spyOn(console, method).mockImplementation(() => {});
  }
  server = await startTestExchange({ now: () => Date.now() });
});
beforeEach(async () => {
  server.reset();
  await connectTo(server);
  await signInTo(server);
});
afterAll(() => server.close());

const areInEffect = (settings: Partial<FuturesUserConfig>) =>
  futuresSettingsLookUp({ contractId: 1, settings }).find?.(anyTime);

test('changes one setting without reverting another that was changed on a different device, and sends nothing if the others are unknown', async () => {
  const client = new QueryClient();
  expect(await areInEffect({ positionModel: 'hedge' })).toBe(true);
  await post('/futures/api/user/edit_user_page_config', {
    body: { positionModel: 1, expireTime: 14 },
    read: anything,
  });
  const { action } = changeGeneralSettingsAction(client, contract, { expireTime: 7 });
  expect(await sendOnce(action)).toMatchObject({ kind: 'placed' });
  const requested = { positionModel: 'oneWay', expireTime: 7 } as const;
  expect(await areInEffect(requested)).toBe(true);
  expect(await areInEffect({ ...requested, nowLevel: 3 })).toBe(false);

  client.clear();
  beginScenario(server.exchange(), 'maintenance', {});
  expect(await sendOnce({ ...action, key: 'another time' })).toBeNull();
  expect(toastStore.getState().toast?.text).toBe(l10nTranslate('common_networkError'));
});

test('changes a setting even if loading the other settings takes a few seconds', async () => {
  beginScenario(server.exchange(), 'slow network', { milliseconds: 2500 });
  const change = { expireTime: 7 };
  const { action } = changeGeneralSettingsAction(new QueryClient(), contract, change);
  expect(await sendOnce({ ...action, key: 'slow' })).toMatchObject({ kind: 'placed' });
});
