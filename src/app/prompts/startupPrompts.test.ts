import type { ReactElement } from 'react';
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { connectTo } from '@/net/http/testing/connectTo';
import { openedOverlays } from '@/ui-kit/overlays/openOverlay';
import { beginScenario } from '../../../sandbox/scenarios';
import { startTestExchange, type TestExchange } from '../../../sandbox/testing';
import { runStartupPrompts } from './runStartupPrompts';

let exchange: TestExchange;
beforeAll(async () => {
  exchange = await startTestExchange();
  await connectTo(exchange);
});
afterAll(() => exchange.close());

test('shows the other prompts if one fails to load, and that one as soon as it loads', async () => {
  const titles: unknown[] = [];
  openedOverlays.subscribe(([prompt]) => {
    if (!prompt?.open) return;
    const { props } = prompt.render(true) as ReactElement<{ title?: string }>;
    titles.push(props.title ?? 'update');
    prompt.remove();
  });
  beginScenario(exchange.exchange(), 'all prompts', {});
  const failure = { times: 1, status: 500, code: '500', msg: '', data: null, html: null };
  const { conditions } = exchange.exchange();
  conditions.forcedResponses = [{ ...failure, path: '/operations/api/notice/window/list' }];

  await runStartupPrompts();
  expect(titles).toEqual(['update', '受限区域']);
  await vi.waitFor(() => expect(titles).toEqual(['update', '受限区域', '公告']), 5_000);
});
