import { useQueryClient } from '@tanstack/react-query';
import { expect, test, vi } from 'vitest';
import { renderHook } from 'vitest-browser-react';
import { holdResponse } from '@/net/http/testing/holdResponse';
import { openExchange } from '@/net/http/testing/openExchange';
import { SessionBoundary } from '@/session';
import { signInTo } from '@/session/testing/signInTo';
import { reloadAccountFeatures, useAccountFeatures } from '.';

test.each([
  ['whether earn products are offered', 'channel/enabled', { earn: false }],
  [
    'whether the user has agreed to the risks of earn',
    'check',
    { earn: true, needsEarnConsent: true },
  ],
])("assumes the answer is no if the response doesn't say %s", async (_, path, expected) => {
  vi.spyOn(console, 'debug').mockImplementation(() => {});
  const exchange = await openExchange();
  await signInTo(exchange);
  const responses = [{ path: `/api/earn/consent/${path}`, code: '0', times: 9 }];
  await exchange.beginScenario('default', { responses });
  const { result } = await renderHook(useAccountFeatures, { wrapper: SessionBoundary });
  await expect.poll(() => result.current).toMatchObject(expected);
});

test("asks the user to agree to the risks of earn, unless earn isn't offered to them", async () => {
  vi.spyOn(console, 'debug').mockImplementation(() => {});
  const exchange = await openExchange();
  await signInTo(exchange, 'second@tembix.test');
  const path = '/api/earn/consent/channel/enabled';
  await exchange.beginScenario('default', { responses: [{ path, status: 502, times: 99 }] });
  const { result } = await renderHook(
    () => ({ features: useAccountFeatures(), client: useQueryClient() }),
    { wrapper: SessionBoundary },
  );
  const needsConsent = () => result.current.features.needsEarnConsent;
  await expect.poll(needsConsent).toBe(true);
  await exchange.beginScenario('earn', { offered: false, agreed: false });
  reloadAccountFeatures(result.current.client);
  await expect.poll(needsConsent).toBe(false);
});

test("doesn't ask the user to agree to the risks of earn until it is known that earn is offered", async () => {
  vi.spyOn(console, 'debug').mockImplementation(() => {});
  const exchange = await openExchange();
  await signInTo(exchange, 'second@tembix.test');
  await exchange.beginScenario('earn', { offered: false, agreed: false });
  const respond = holdResponse('channel/enabled');
  const { result } = await renderHook(
    () => ({ features: useAccountFeatures(), client: useQueryClient() }),
    { wrapper: SessionBoundary },
  );
  await expect.poll(() => result.current.client.isFetching()).toBe(1);
  expect(result.current.features.needsEarnConsent).toBe(false);
  respond();
  await expect.poll(() => result.current.features.earn).toBe(false);
});
