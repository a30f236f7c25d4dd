import { useQueryClient } from '@tanstack/react-query';
import { expect, test, vi } from 'vitest';
import { renderHook } from 'vitest-browser-react';
import { holdAnswer } from '@/net/http/testing/holdAnswer';
import { openExchange } from '@/net/http/testing/openExchange';
import { AccountView } from '@/session';
import { signInTo } from '@/session/testing/signInTo';
import { reloadAccountFeatures, useAccountFeatures } from '.';

test.each([
  ['whether earn products are offered', 'channel/enabled', { earn: false }],
  ['whether the user has agreed to their risks', 'check', { earn: true, needsEarnConsent: true }],
])('an answer that leaves out %s says no', async (_, path, known) => {
  vi.spyOn(console, 'debug').mockImplementation(() => {});
  const exchange = await openExchange();
  await signInTo(exchange);
  const answers = [{ path: `/api/earn/consent/${path}`, code: '0', times: 9 }];
  await exchange.begin('default', { answers });
  const { result } = await renderHook(useAccountFeatures, { wrapper: AccountView });
  await expect.poll(() => result.current).toMatchObject(known);
});

test('who has yet to agree to the risks of earn is asked, unless it isn’t offered to him', async () => {
  vi.spyOn(console, 'debug').mockImplementation(() => {});
  const exchange = await openExchange();
  await signInTo(exchange, 'second@tembix.test');
  const path = '/api/earn/consent/channel/enabled';
  await exchange.begin('default', { answers: [{ path, status: 502, times: 99 }] });
  const { result } = await renderHook(
    () => ({ features: useAccountFeatures(), client: useQueryClient() }),
    { wrapper: AccountView },
  );
  const needsConsent = () => result.current.features.needsEarnConsent;
  await expect.poll(needsConsent).toBe(true);
  await exchange.begin('earn', { offered: false, agreed: false });
  reloadAccountFeatures(result.current.client);
  await expect.poll(needsConsent).toBe(false);
});

test('who isn’t offered earn isn’t asked to agree to its risks while that answer is late', async () => {
  vi.spyOn(console, 'debug').mockImplementation(() => {});
  const exchange = await openExchange();
  await signInTo(exchange, 'second@tembix.test');
  await exchange.begin('earn', { offered: false, agreed: false });
  const letCome = holdAnswer('channel/enabled');
  const { result } = await renderHook(
    () => ({ features: useAccountFeatures(), client: useQueryClient() }),
    { wrapper: AccountView },
  );
  await expect.poll(() => result.current.client.isFetching()).toBe(1);
  expect(result.current.features.needsEarnConsent).toBe(false);
  letCome();
  await expect.poll(() => result.current.features.earn).toBe(false);
});
