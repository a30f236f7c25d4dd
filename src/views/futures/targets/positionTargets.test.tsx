import { expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { type FuturesPosition, isCompletePosition, positionList } from '@/data/futures/account';
import { isTargetOf, setTargetsAction, useFuturesTriggerOrders } from '@/data/futures/orders';
import { findSymbol, reloadSymbols } from '@/data/markets';
import { post, provideToast } from '@/net/http';
import { holdResponse } from '@/net/http/testing/holdResponse';
import { openExchange } from '@/net/http/testing/openExchange';
import { SessionBoundary } from '@/session';
import { signInTo } from '@/session/testing/signInTo';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import { cancelPageBlocks, LATE_AFTER_MS } from '@/ui-kit/LoadingOverlay/pageBlocks';
import { OverlayHost } from '@/ui-kit/overlays/OverlayHost';
import '@/ui-kit/styles.css';
import { PositionTargetsForm } from './PositionTargetsForm';

/** Shows the prices of all targets, and when those for the whole position expire. */
function Targets({ position }: { readonly position: FuturesPosition }) {
  const targets = useFuturesTriggerOrders()?.filter(isTargetOf(position));
  const whole = targets?.filter(({ isBatch }) => !isBatch);
  return (
    <>
      <output aria-label="Prices">
        {targets?.map(({ triggerPrice }) => triggerPrice).join(' ')}
      </output>
      <time>{whole?.map(({ expireTime }) => expireTime).join(' ')}</time>
    </>
  );
}

const prices = () => page.getByRole('status', { name: 'Prices' });

async function openTargets(symbol: string) {
  vi.spyOn(console, 'debug').mockImplementation(() => {});
  const exchange = await openExchange();
  await signInTo(exchange);
  await reloadSymbols('future');
  await exchange.beginScenario('futures positions');
  const positions = (await positionList.load())?.filter(isCompletePosition);
  const position = positions?.find((candidate) => candidate.symbol === symbol);
  const contract = position && findSymbol('future', position.symbol);
  if (!contract) throw new Error(`The user has no position in ${symbol}`);
  const onDone = vi.fn();
  const renderForm = (formKey: number) => (
    <SessionBoundary>
      <PositionTargetsForm key={formKey} position={position} contract={contract} onDone={onDone} />
      <Targets position={position} />
      <OverlayHost />
    </SessionBoundary>
  );
  const { rerender } = await render(renderForm(1));
  return { exchange, position, onDone, reopen: () => rerender(renderForm(2)) };
}

test.each([
  ['sets', 'ETHUSDT', '2000', '9000'],
  ['moves', 'BTCUSDT', '20000', '190000'],
])(
  'keeps a stop loss that another device %s while the user adds a take profit',
  async (_, symbol, stop, takeProfit) => {
    const { position, onDone } = await openTargets(symbol);
    const setStop = () => {
      const target = {
        kind: 'stopLoss',
        triggerPrice: stop,
        basis: 'latest',
        price: null,
      } as const;
      const { path, body, read } = setTargetsAction(position, [
        { ...target, volume: position.positionVolume, isForPart: false },
      ]);
      return post(path, { body, read });
    };

    await page.getByRole('textbox', { name: '止盈触发价' }).fill(takeProfit);
    await setStop();
    await expect.element(prices()).toHaveTextContent(stop);

    await page.getByRole('button', { name: '确认' }).click();
    await expect.poll(() => onDone.mock.calls.length).toBe(1);
    await expect.element(prices()).toHaveTextContent(takeProfit);
    await expect.element(prices()).toHaveTextContent(stop);
  },
);

test('renews targets that are confirmed without a change', async () => {
  const { exchange, onDone } = await openTargets('BTCUSDT');
  await expect.poll(() => page.getByText(/^有效期至 \d{4}/).elements().length).toBe(2);
  const expiryTimes = () =>
    page.getByRole('time').element().textContent?.split(' ').map(Number) ?? [];
  const [before = 0] = expiryTimes();
  // Only two minutes: within half an hour, the price could reach one of the targets.
  await exchange.advanceClock({ minutes: 2 });
  await page.getByRole('button', { name: '确认' }).click();
  await expect.poll(() => onDone.mock.calls.length).toBe(1);
  await expect.poll(() => Math.min(...expiryTimes())).toBeGreaterThan(before + 60_000);
  expect(expiryTimes()).toHaveLength(2);
});

test('blocks the sheet until a new target is confirmed, even if another one is removed with the same tap', async () => {
  const { onDone } = await openTargets('BTCUSDT');
  const takeProfit = page.getByRole('textbox', { name: '止盈触发价' });
  await takeProfit.fill('190000');
  await page.getByRole('textbox', { name: '止损触发价' }).fill('');
  const respond = holdResponse('/futures/api/order/');
  await page.getByRole('button', { name: '确认' }).click();
  await expect.element(page.getByText('正在确认：止盈 190,000 BTCUSDT')).toBeVisible();
  const removal = /撤销止盈止损 BTCUSDT（止损 [\d,.]+）/;
  await expect.element(page.getByText(removal)).toHaveTextContent('正在确认：止盈 190,000 BTCUSDT');
  await takeProfit.click({ force: true });
  await userEvent.keyboard('1');
  await expect.element(takeProfit).toHaveValue('190000');
  respond();
  await expect.element(page.getByText(removal)).toHaveTextContent('操作成功');
  await expect.element(page.getByText('止盈 190,000 BTCUSDT：操作成功')).toBeVisible();
  await expect.poll(() => onDone.mock.calls.length).toBe(1);
  vi.restoreAllMocks();
});

test('tells a blocked user which target is still active, and shows no empty message', async () => {
  await openTargets('BTCUSDT');
  const notices: string[] = [];
  provideToast((notice) => notices.push(notice));
  const { fetch } = window;
  vi.spyOn(window, 'fetch').mockImplementation((...request) =>
    String(request[0]).endsWith('order_cancel_v2')
      ? Promise.resolve(Response.json({ code: '40336', msg: 'Blocked', data: null }))
      : fetch(...request),
  );
  await page.getByRole('textbox', { name: '止损触发价' }).fill('');
  await page.getByRole('button', { name: '确认' }).click();
  await expect
    .element(page.getByRole('dialog', { name: /^止损.*未能撤销：您的请求已被拦截/ }))
    .toBeVisible();
  expect(notices).toHaveLength(1);
  await page.getByRole('button', { name: '知道了' }).click();
  vi.restoreAllMocks();
});

test('shows that partial targets are being sent, and reports a refusal after other dialogs if the user has left', async () => {
  await openTargets('BTCUSDT');
  let refuse = () => {};
  const { fetch } = window;
  vi.spyOn(window, 'fetch').mockImplementation((...request) =>
    String(request[0]).endsWith('condition_create')
      ? new Promise((resolve) => {
          refuse = () => resolve(Response.json({ code: '1', msg: 'Too close', data: null }));
        })
      : fetch(...request),
  );
  await page.getByRole('slider', { name: '平仓数量' }).fill('50');
  await page.getByRole('textbox', { name: '止盈触发价' }).fill('190000');
  const button = page.getByRole('button', { name: '确认' });
  await button.click();
  await expect.element(button).toHaveAttribute('aria-busy', 'true');
  cancelPageBlocks();
  void confirm({ message: 'Something else', confirmText: 'Done' });
  await expect.element(page.getByRole('dialog', { name: 'Something else' })).toBeVisible();
  refuse();
  const refusal = page.getByRole('dialog', { name: /BTCUSDT.*：Too close/ });
  await new Promise((resolve) => setTimeout(resolve, 500));
  expect(refusal.query()).toBeNull();
  await page.getByRole('button', { name: 'Done' }).click();
  await expect.element(refusal).toBeVisible();
  await page.getByRole('button', { name: '知道了' }).click();
  vi.restoreAllMocks();
});

test('reports a refused target while another one is still being removed', async () => {
  await openTargets('BTCUSDT');
  const { fetch } = window;
  const responses: Readonly<Record<string, () => Promise<Response>>> = {
    async condition_create() {
      await new Promise((resolve) => setTimeout(resolve, LATE_AFTER_MS + 100));
      return Response.json({ code: '1', msg: 'Too close', data: null });
    },
    order_cancel_v2: () => new Promise(() => {}),
  };
  vi.spyOn(window, 'fetch').mockImplementation((...request) => {
    const path = String(request[0]).split('/').at(-1) ?? '';
    return responses[path]?.() ?? fetch(...request);
  });
  await page.getByRole('textbox', { name: '止盈触发价' }).fill('190000');
  await page.getByRole('textbox', { name: '止损触发价' }).fill('');
  await page.getByRole('button', { name: '确认' }).click();
  await expect.element(page.getByRole('dialog', { name: /BTCUSDT.*：Too close/ })).toBeVisible();
  await page.getByRole('button', { name: '知道了' }).click();
  await expect
    .element(page.getByText(/^正在确认：撤销止盈止损 BTCUSDT（止损 [\d,.]+）$/))
    .toBeVisible();
  cancelPageBlocks();
  vi.restoreAllMocks();
});

test('sends neither a new target nor a removal while an earlier target is pending', async () => {
  const { reopen } = await openTargets('BTCUSDT');
  const sentPaths: string[] = [];
  const { fetch } = window;
  vi.spyOn(window, 'fetch').mockImplementation((...request) => {
    const path = String(request[0]).split('/').at(-1) ?? '';
    if (/^(condition_create|order_cancel_v2)$/.test(path)) sentPaths.push(path);
    return path === 'condition_create' ? new Promise(() => {}) : fetch(...request);
  });
  const takeProfit = page.getByRole('textbox', { name: '止盈触发价' });
  const button = page.getByRole('button', { name: '确认' });
  await takeProfit.fill('190000');
  await button.click();
  await expect.element(page.getByText('正在确认：止盈 190,000 BTCUSDT')).toBeVisible();
  cancelPageBlocks();
  await reopen();
  await takeProfit.fill('180000');
  await page.getByRole('textbox', { name: '止损触发价' }).fill('');
  await button.click();
  await expect.element(page.getByText(/本次操作未提交/)).toBeVisible();
  expect(sentPaths).toEqual(['condition_create']);
  vi.restoreAllMocks();
});
