import { afterEach, expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { openExchange } from '@/net/http/testing/openExchange';
import { SessionBoundary } from '@/session';
import { signInTo } from '@/session/testing/signInTo';
import { BonusUses } from './BonusUses';

afterEach(() => vi.restoreAllMocks());

test.each([
  ['default', '暂无激活的赠金'],
  ['trial funds', '暂无数据'],
])('invites only users without a bonus to get one: scenario "%s"', async (scenario, text) => {
  vi.spyOn(console, 'debug').mockImplementation(() => {});
  const exchange = await openExchange();
  await signInTo(exchange);
  await exchange.beginScenario(scenario);
  await render(
    <SessionBoundary>
      <BonusUses />
    </SessionBoundary>,
  );
  await expect.element(page.getByText(text)).toBeVisible();
  const invitation = page.getByRole('button', { name: '立即领取赠金' });
  expect(invitation.elements()).toHaveLength(scenario === 'default' ? 1 : 0);
});
