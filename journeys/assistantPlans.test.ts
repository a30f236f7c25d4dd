import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { formatDecimal } from '@/lib/numbers';
import type { Exchange } from '../sandbox/Exchange';
import { followedAdviceOf } from '../sandbox/features/assistant/assistantTrading';
import { riskLimitsOf } from '../sandbox/features/assistant/riskSettings/riskPreference';
import { availableOf } from '../sandbox/features/futures/account/money';
import { runAndPushChanges } from '../sandbox/features/futures/deviceUpdates';
import { type FuturesAccount, futuresAccountOf } from '../sandbox/features/futures/FuturesAccount';
import { movePrice } from '../sandbox/features/futures/movePrice';
import type { FuturesOrder } from '../sandbox/features/futures/orders/FuturesOrder';
import { TriggerKind } from '../sandbox/features/futures/orders/TriggerOrder';
import { openPastPosition } from '../sandbox/features/futures/pastPositions';
import { marginRatioOf } from '../sandbox/features/futures/positions/risk';
import { readForcedResponses } from '../sandbox/http/readForcedResponses';
import { accountFromOptions } from '../sandbox/scenarios/accountFromOptions';
import { openPhone } from './support/openPhone';
import { button, dialog, settle, waitForText } from './support/pageElements';
import { signIn } from './support/signIn';
import { tapAssistant } from './support/tapAssistant';

const demoFuturesAccount = (exchange: Exchange) =>
  futuresAccountOf(exchange, accountFromOptions(exchange, {}));

async function openAssistant(scenario?: string) {
  const phone = await openPhone('/login', scenario ? { scenario } : {});
  await signIn(phone);
  await tapAssistant(phone.page);
  return { ...phone, futuresAccount: demoFuturesAccount(phone.exchange) };
}

async function startAnalysis(page: Page, name: string) {
  await button(page, 'AI功能').tap();
  await page
    .getByRole('button', { name: RegExp(`^${name}`) })
    .last()
    .tap();
}

/** Opens and accepts the disclaimer, which is required before an order can be sent. */
async function acceptDisclaimer(page: Page) {
  await button(page, '《免责声明》').tap();
  await button(page, '我已知晓').tap();
  await settle(page);
}

/** Order button of the latest plan. Its label ends with the direction, long or short. */
const orderButton = (page: Page) => page.getByRole('button', { name: /^一键开/ }).last();

/** Formats the size of an order in coins, as the app displays it. */
function sizeOf({ contract, contracts }: FuturesOrder) {
  const decimals = String(contract.unit).split('.')[1]?.length ?? 0;
  return `${formatDecimal(contracts.times(contract.unit), decimals)} ${contract.coin.name}`;
}

const highestRisk = (futuresAccount: FuturesAccount) =>
  Math.max(
    ...futuresAccount.positions.map((position) =>
      marginRatioOf(futuresAccount, position).toNumber(),
    ),
  );

test("places a plan's order exactly as displayed, with the leverage of the user's risk settings, and only once", async () => {
  const { page, exchange, futuresAccount } = await openAssistant();
  await orderButton(page).waitFor();
  await button(page, '会话列表').tap();
  await button(page, 'TEMBIX AI 偏好设置').tap();
  await button(page, '风险模式 2').tap();
  await settle(page);
  await button(page, '保存设置').tap();
  await waitForText(page, '设置已保存');
  await page.goBack();
  await startAnalysis(page, '交易计划生成');
  await waitForText(page, '5X');
  await settle(page);

  const walletCoin = { account: futuresAccount.account, wallet: 'futures', coin: 'USDT' } as const;
  const before = exchange.ledger.balanceOf(walletCoin).free;
  await orderButton(page).tap();
  const sheet = dialog(page, '一键下单');
  await sheet.getByText(/杠杆将由 20X 调整为 5X/).waitFor();
  const sheetText = await sheet.innerText();
  await acceptDisclaimer(page);
  // The app sets the leverage first, then sends the order. At that point, the loading overlay must
  // still cover the page, so that the user can't cancel.
  let overlayCount = 0;
  await page.route('**/order/order_create', async (route) => {
    overlayCount = await page.locator('dialog.loading-overlay').count();
    await route.continue();
  });
  await button(page, '确认下单').tap();
  await waitForText(page, '下单成功');
  expect(overlayCount).toBe(1);
  await sheet.waitFor({ state: 'detached' });

  const [order] = futuresAccount.orders;
  if (!order?.price) throw new Error('No limit order was placed');
  const { contract, contracts, price, leverage, buys, targets } = order;
  expect(futuresAccount.orders).toHaveLength(1);
  expect([leverage, futuresAccount.settingsOf(contract).leverage[buys ? 'long' : 'short']]).toEqual(
    [5, 5],
  );
  // Once the order is partly filled, take profit and stop loss are orders of their own.
  const triggerPrices = targets
    ? [targets.takeProfit?.triggerPrice, targets.stopLoss?.triggerPrice]
    : futuresAccount.waitingTriggers().map(({ triggerPrice }) => triggerPrice);
  expect(triggerPrices).toHaveLength(2);
  for (const displayedPrice of [price, ...triggerPrices]) {
    expect(sheetText).toContain(formatDecimal(displayedPrice, contract.priceDecimals));
  }
  expect(sheetText).toContain(sizeOf(order));
  await waitForText(page, '该方案已提交');
  await expect.poll(() => followedAdviceOf(exchange, futuresAccount.account).size).toBe(1);

  movePrice(exchange, contract, price.times(buys ? 0.999 : 1.001));
  await expect.poll(() => futuresAccount.positions.length).toBe(1);
  expect(futuresAccount.positions[0]?.contracts.toString()).toBe(contracts.toString());
  expect(exchange.ledger.balanceOf(walletCoin).free.toString()).toBe(
    before.minus(order.fee).toString(),
  );
  expect(futuresAccount.waitingTriggers().map(({ kind, isPart }) => [kind, isPart])).toEqual([
    [TriggerKind.takeProfit, true],
    [TriggerKind.stopLoss, true],
  ]);

  await page.reload();
  await tapAssistant(page);
  await waitForText(page, '该方案已提交');
});

test('warns of a liquidation in the health scan, and lowers the risk by rebalancing', async () => {
  const { page, futuresAccount } = await openAssistant('near liquidation');
  await startAnalysis(page, '账户健康扫描');
  await waitForText(page, '强平风险预警');
  const risk = highestRisk(futuresAccount);
  await button(page, '风险再平衡').last().tap();
  await button(page, '执行所有方案').last().tap();
  await acceptDisclaimer(page);
  await button(page, '确认执行').tap();
  await waitForText(page, /已按AI推荐完成/);
  await button(page, '确认').tap();
  expect(highestRisk(futuresAccount)).toBeLessThan(risk / 2);
  expect(futuresAccount.waitingTriggers()).toMatchObject([
    { kind: TriggerKind.stopLoss, isPart: false },
  ]);
  await startAnalysis(page, '账户健康扫描');
  await settle(page);
  // Only the first scan has warned.
  await expect.poll(() => page.getByText('强平风险预警').count()).toBe(1);
});

test("doesn't reduce a position that has changed since the advice was given", async () => {
  const { page, futuresAccount, beginScenario } = await openAssistant('rebalancing');
  await button(page, '仅减仓').last().tap();
  await acceptDisclaimer(page);
  // Hold back all updates of the position, so that the app doesn't notice the change before the
  // tap.
  let release = () => {};
  const released = new Promise<void>((resolve) => {
    release = resolve;
  });
  await page.route('**/position/get_assets_list', (route) => released.then(() => route.continue()));
  beginScenario('stream gap', { seconds: 30 });
  await settle(page);
  const [position] = futuresAccount.positions;
  if (!position) throw new Error('The account has no position');
  position.contracts = position.contracts.div(2).toDecimalPlaces(0);
  const { contracts } = position;
  await button(page, '确认执行').tap();
  release();
  await waitForText(page, /仓位在给出建议后已变动/);
  expect(position.contracts).toBe(contracts);
});

test("names the position that couldn't be rebalanced, and checks whether a request without a response went through", async () => {
  const { page, futuresAccount, beginScenario } = await openAssistant('rebalancing');
  await button(page, '仅设止损').last().tap();
  await acceptDisclaimer(page);
  // On this slow connection, checking the positions takes so long that the first tap expires. The
  // second tap uses the result of that check.
  beginScenario('slow network', { milliseconds: 2500 });
  await button(page, '确认执行').tap();
  await button(page, '知道了').tap();
  await settle(page);
  beginScenario('lost answers', { path: '/futures/api/order/ai_rebalance_execute' });
  await button(page, '确认执行').tap();
  await waitForText(page, /您选择的方案已提交/);
  expect(futuresAccount.waitingTriggers()).toHaveLength(3);
  await button(page, '确认').tap();
  await expect.poll(() => button(page, '执行所有方案').last().isDisabled()).toBe(true);

  beginScenario('default');
  await startAnalysis(page, '风险再平衡');
  await settle(page);
  await button(page, '执行所有方案').last().tap();
  await acceptDisclaimer(page);
  await button(page, '确认执行').tap();
  await waitForText(page, 'SOLUSDT 仓位执行失败');
  await waitForText(page, '其余步骤已执行。');
  // An outcome that the user hasn't seen yet is displayed again after a restart.
  await page.reload();
  await waitForText(page, /SOLUSDT 仓位执行失败\n.*\n其余步骤已执行。/);
});

test("reports a stop loss that couldn't be set because the price has passed it, even if the user has left the plan", async () => {
  const { page, futuresAccount, beginScenario } = await openAssistant('rebalancing');
  await button(page, '仅设止损').last().tap();
  await acceptDisclaimer(page);
  const plan = dialog(page, 'AI 再平衡方案');
  const [, stopPrice = ''] =
    /ETHUSDT止损档位\s+止损\s+([\d,.]+)/.exec(await plan.innerText()) ?? [];
  beginScenario('price run', {
    symbol: 'ETHUSDT',
    price: String(Number(stopPrice.replaceAll(',', '')) * 0.99),
  });
  await waitForText(page, '止损触发价格需小于最新价格');
  let release = () => {};
  const released = new Promise<void>((resolve) => {
    release = resolve;
  });
  await page.route('**/ai_rebalance_execute', (route) => released.then(() => route.continue()));
  await button(page, '确认执行').tap();
  await button(page, '返回').tap();
  await plan.waitFor({ state: 'hidden' });
  release();
  const outcome = dialog(page, '执行结果');
  await outcome.getByText('ETHUSDT 仓位执行失败').waitFor();
  await outcome.getByText('其余步骤已执行。').waitFor();
  await outcome.getByText(/请点击仓位的「止盈止损」/).waitFor();
  expect(futuresAccount.waitingTriggers()).toHaveLength(2);
});

test('asks before it changes margin and position mode, and shows what a faulty plan lacks', async () => {
  const { page, futuresAccount, beginScenario } = await openAssistant('plan with other modes');
  await orderButton(page).tap();
  await waitForText(
    page,
    /从「全仓合仓」更改为「全仓分仓」，并将仓位模式从「双向持仓」更改为「单向持仓」/,
  );
  await button(page, '取消').tap();
  expect(futuresAccount.isOneWay).toBe(false);
  await settle(page);
  await orderButton(page).tap();
  await button(page, '确认').tap();
  await dialog(page, '一键下单').waitFor();
  expect(futuresAccount.isOneWay).toBe(true);
  await button(page, '自定义').tap();
  await page.getByRole('button', { name: /^买入做多/ }).waitFor();
  expect(futuresAccount.orders).toEqual([]);

  beginScenario('plans with faults');
  await tapAssistant(page);
  await startAnalysis(page, '交易计划生成');
  for (const reason of [
    /缺少方向/,
    /交易对不存在/,
    /缺少入场价格/,
    /建议仓位无效/,
    /止盈触发价格需/,
    /无法识别/,
  ]) {
    await page.getByText(reason).first().waitFor({ state: 'attached' });
  }
  await settle(page);
  await orderButton(page).tap();
  const stopPriceRow = dialog(page, '一键下单').locator('dl', { hasText: '止损价' });
  await expect.poll(() => stopPriceRow.textContent()).toContain('无');
});

test('does not place the order if setting the leverage takes too long', async () => {
  const { page, futuresAccount, beginScenario } = await openAssistant();
  await orderButton(page).tap();
  await dialog(page, '一键下单').waitFor();
  await acceptDisclaimer(page);
  beginScenario('slow network', { milliseconds: 2500 });
  await button(page, '确认下单').tap();
  await waitForText(page, '杠杆已调整，请再次点击“确认下单”。');
  expect(futuresAccount.orders).toEqual([]);
  beginScenario('default');
  await button(page, '确认下单').tap();
  await waitForText(page, '下单成功');
  expect(futuresAccount.orders).toHaveLength(1);
});

test('reports that no order was placed if the user goes back while the leverage is being set', async () => {
  const { page, futuresAccount } = await openAssistant();
  await orderButton(page).tap();
  await acceptDisclaimer(page);
  let release = () => {};
  const released = new Promise<void>((resolve) => {
    release = resolve;
  });
  await page.route('**/user/level_edit', (route) => released.then(() => route.continue()));
  await button(page, '确认下单').tap();
  await button(page, '返回').tap();
  release();
  await waitForText(page, /USDT.*：未提交/);
  await settle(page);
  expect(futuresAccount.orders).toEqual([]);
});

test("reports the lowered leverage when the order is refused, and doesn't lower it if open positions would need too much margin", async () => {
  const { page, exchange, futuresAccount } = await openAssistant();
  await orderButton(page).tap();
  const sheet = dialog(page, '一键下单');
  const [, symbol = ''] = /交易对\s+(\w+)/.exec(await sheet.innerText()) ?? [];
  const buys = await sheet.getByText(/买入/).isVisible();
  await acceptDisclaimer(page);
  const path = '/futures/api/order/order_create';
  exchange.conditions.forcedResponses = readForcedResponses([{ path, code: '10001', msg: 'No' }]);
  await button(page, '确认下单').tap();
  await waitForText(page, /合约账户余额不足[\s\S]*杠杆现为 10X/);
  await sheet.getByRole('button', { name: '取消' }).tap();

  const [contract] = exchange.markets
    .all('futures')
    .filter((contract) => contract.symbol === symbol);
  if (!contract) throw new Error(`The exchange has no contract ${symbol}`);
  // Open a position with the default leverage that is worth twelve times the free balance.
  const { isCross } = futuresAccount.settingsOf(contract);
  futuresAccount.settings.clear();
  const value = 12 * availableOf(futuresAccount, 'USDT').toNumber();
  runAndPushChanges(futuresAccount, () =>
    openPastPosition(futuresAccount, { symbol, buys, value, relativeEntryPrice: 1, isCross }),
  );
  await page.reload();
  await tapAssistant(page);
  await orderButton(page).tap();
  await sheet.getByText(/合约账户余额不足/).waitFor();
  expect(await button(page, '确认下单').isDisabled()).toBe(true);
  expect(futuresAccount.positions.map(({ leverage }) => leverage)).toEqual([20]);
});

test("keeps a plan's size in coins when the size of a contract changes", async () => {
  const { page, exchange, futuresAccount } = await openAssistant();
  await orderButton(page).waitFor();
  for (const contract of exchange.markets.all('futures'))
    Object.assign(contract, { unit: contract.unit * 10 });
  let release = () => {};
  const released = new Promise<void>((resolve) => {
    release = resolve;
  });
  await page.route('**/futures/api/common/public_info*', async (route) => {
    await released;
    await route.fallback();
  });
  await page.reload();
  await tapAssistant(page);
  await orderButton(page).tap();
  await acceptDisclaimer(page);
  await button(page, '确认下单').tap();
  await waitForText(page, /^合约信息/);
  release();
  await settle(page);
  const sheetText = await dialog(page, '一键下单').innerText();
  await button(page, '确认下单').tap();
  await waitForText(page, '下单成功');
  const [order] = futuresAccount.orders;
  expect(order && sheetText.includes(sizeOf(order))).toBe(true);
});

test("doesn't offer a plan again whose order was still pending when the app was closed", async () => {
  const { page, futuresAccount, beginScenario } = await openAssistant();
  await orderButton(page).tap();
  await acceptDisclaimer(page);
  beginScenario('slow gateway', { path: '/futures/api/order/order_create', seconds: 6 });
  const response = page.waitForResponse('**/futures/api/order/order_create');
  await button(page, '确认下单').tap();
  await response;
  await page.reload();
  await tapAssistant(page);
  await waitForText(page, '该方案已提交');
  await expect.poll(() => futuresAccount.orders.length, { timeout: 15_000 }).toBe(1);
});

test("doesn't order a plan a second time from another tab that still shows it", async () => {
  const { page, futuresAccount } = await openAssistant();
  await orderButton(page).waitFor();
  const otherTab = await page.context().newPage();
  await otherTab.goto('/');
  await tapAssistant(otherTab);
  await orderButton(otherTab).waitFor();
  await page.bringToFront();
  await orderButton(page).tap();
  await acceptDisclaimer(page);
  await button(page, '确认下单').tap();
  await waitForText(page, '下单成功');
  await otherTab.bringToFront();
  await orderButton(otherTab).tap();
  await waitForText(otherTab, '该方案已提交');
  expect(await dialog(otherTab, '一键下单').count()).toBe(0);
  expect(futuresAccount.orders).toHaveLength(1);
});

test("shows an error when the settings can't be loaded or saved, and keeps the user's choice", async () => {
  const { page, exchange, beginScenario } = await openAssistant();
  const { account } = demoFuturesAccount(exchange);
  await button(page, '会话列表').tap();
  await page.route('**/riskPreference/get*', (route) => route.abort());
  await button(page, 'TEMBIX AI 偏好设置').tap();
  await waitForText(page, '配置加载失败，请稍后重试');
  await page.unroute('**/riskPreference/get*');
  await dialog(page, 'AI设置').getByRole('button', { name: '重新加载' }).tap();
  await button(page, '风险模式 3').tap();
  await settle(page);
  beginScenario('maintenance');
  await button(page, '保存设置').tap();
  await settle(page);
  expect(await dialog(page, 'AI设置').isVisible()).toBe(true);
  expect(riskLimitsOf(exchange, account).leverageLimit).toBe(20);
  beginScenario('default');
  await button(page, '保存设置').tap();
  await waitForText(page, '设置已保存');
  expect(riskLimitsOf(exchange, account).leverageLimit).toBe(0);
});
