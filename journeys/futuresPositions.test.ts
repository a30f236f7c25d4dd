/*
 * Checks open futures positions from both sides: the page shows and closes them, while the
 * sandbox's account supplies the exact contracts, triggers and balances. A position can end in
 * three ways here: by the user's taps, by a mark price that crosses its liquidation price, or by a
 * direct call on the sandbox. `openFutures` signs in and returns the phone together with the
 * account and a function for its balance. Tests that compare money read the balance before the
 * first change.
 */
import type { Locator, Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { Decimal } from '@/lib/decimal';
import { closingEstimate } from '@/lib/futures';
import { formatDecimal } from '@/lib/numbers';
import type { Exchange } from '../sandbox/Exchange';
import { holdingOf } from '../sandbox/features/futures/account/money';
import { runAndPushChanges } from '../sandbox/features/futures/deviceUpdates';
import { futuresAccountOf } from '../sandbox/features/futures/FuturesAccount';
import { TriggerKind } from '../sandbox/features/futures/orders/TriggerOrder';
import type { Position } from '../sandbox/features/futures/positions/Position';
import { closeAtMarket } from '../sandbox/features/futures/positions/positionActions';
import { liquidationPriceOf } from '../sandbox/features/futures/positions/risk';
import { accountFromOptions } from '../sandbox/scenarios/accountFromOptions';
import { balanceAfterOrders, TAKER_FEE } from './support/balanceAfterOrders';
import { openPhone } from './support/openPhone';
import { button, dialog, tab } from './support/pageElements';
import { signIn } from './support/signIn';

/**
 * Without an email, the options select the default account. The balance is a function, so each
 * call reads the ledger's current free amount.
 */
function demoAccountIn(exchange: Exchange) {
  const account = accountFromOptions(exchange, {});
  const balance = () =>
    exchange.ledger.balanceOf({ account, wallet: 'futures', coin: 'USDT' }).free;
  return { futuresAccount: futuresAccountOf(exchange, account), balance };
}

async function openFutures(scenario: string) {
  const phone = await openPhone('/login', { scenario });
  await signIn(phone);
  await button(phone.page, '合约').tap();
  return { ...phone, ...demoAccountIn(phone.exchange) };
}

const nthButton = (page: Page, name: string, index = 0) => button(page, name).nth(index);

/** Scrolls the element to the middle before the tap: the tab bar may cover it. */
async function tapInView(target: Locator) {
  await target.evaluate((element) => element.scrollIntoView({ block: 'center' }));
  await target.tap();
}

/**
 * Opens the card at `index` among those of the same symbol, since a symbol can have several
 * positions. The card must exist: the loop below scrolls on until it's found, and has no other
 * end.
 */
async function expandCard(page: Page, symbol: string, index = 0) {
  const card = nthButton(page, `${symbol} 仓位详情`, index);
  const renderedCards = page.getByRole('button', { name: /仓位详情$/ });
  // `count()` doesn't wait, so the list must have at least one card before the loop starts.
  await renderedCards.first().waitFor();
  // Cards outside the visible area aren't rendered.
  while ((await card.count()) === 0) {
    // Scrolling to the last rendered card makes the list render the ones after it.
    await renderedCards.last().evaluate((element) => element.scrollIntoView({ block: 'center' }));
  }
  await tapInView(card);
}

test('opens a position, sets take profit and stop loss, and closes the position in two steps', async () => {
  const { page, futuresAccount, balance } = await openFutures('default');
  const before = balance();
  await button(page, '限价委托').tap();
  await button(page, '市价单').tap();
  await page.getByRole('textbox', { name: '成本价值' }).fill('100');
  await page.getByRole('button', { name: /^买入做多/ }).tap();
  await button(page, '确认开仓').tap();
  await tab(page, '仓位 (1)').waitFor();
  // Gives 0 when there's no position, instead of failing on the missing first element.
  const contracts = () => futuresAccount.positions[0]?.contracts.toNumber() ?? 0;
  const opened = contracts();

  await expandCard(page, 'BTCUSDT');
  await tapInView(nthButton(page, '止盈止损'));
  const targets = dialog(page, '止盈止损');
  await targets.getByRole('textbox', { name: '盈利额' }).fill('120');
  // A long position's stop loss must be below the mark price, so this value is refused and the
  // dialog stays open.
  await targets.getByRole('textbox', { name: '止损触发价' }).fill('999999');
  await button(page, '确认').tap();
  await page.getByText('止损触发价格需小于标记价格').waitFor();
  await targets.getByRole('textbox', { name: '亏损额' }).fill('50');
  await button(page, '确认').tap();
  await targets.waitFor({ state: 'detached' });
  // Keeps the position itself, because the list is empty once it's closed. The last check reads
  // its contracts from here.
  const [position] = futuresAccount.positions;
  const waiting = futuresAccount.waitingTriggers();
  expect(waiting.map(({ kind }) => kind)).toEqual([TriggerKind.takeProfit, TriggerKind.stopLoss]);
  const [takeProfit] = waiting;
  await page.getByText(formatDecimal(takeProfit?.triggerPrice, 2)).waitFor();

  await tapInView(nthButton(page, '部分平仓'));
  await dialog(page, '下单提示').getByRole('button', { name: '确认' }).tap();
  const closing = dialog(page, '部分平仓');
  await closing.getByRole('slider').fill('50');
  // Takes the last match, because another button with this name may come earlier in the page.
  await button(page, '确认').last().tap();
  await closing.waitFor({ state: 'detached' });
  // Half is rounded down: of 7 contracts, 3 are closed and 4 stay.
  expect(contracts()).toBe(opened - Math.floor(opened / 2));

  await tapInView(nthButton(page, '市价全平'));
  await button(page, '确认').tap();
  await tab(page, '仓位 (0)').waitFor();
  // The take profit and the stop loss must go with their position, or they would wait for one that
  // no longer exists.
  expect(futuresAccount.waitingTriggers()).toEqual([]);
  expect(futuresAccount.orders.filter(({ filled }) => filled.gt(0))).toHaveLength(3);
  // Derives the expected balance from the filled orders, and compares it as text down to the last
  // digit.
  expect(balance().toString()).toBe(balanceAfterOrders(futuresAccount, before).toString());
  expect(position?.contracts.toNumber()).toBe(0);
});

test('liquidates a position at the price that its card shows, and leaves the others open', async () => {
  const { page, futuresAccount, balance, beginScenario } = await openFutures('futures positions');
  await tab(page, '仓位 (6)').waitFor();
  // Of the separate positions, the second is liquidated. The first is kept to show that it isn't
  // affected.
  const [other, position] = futuresAccount.positions.filter(({ isSeparate }) => isSeparate);
  if (!position || !other) throw new Error('The account has fewer than two separate positions');
  await expandCard(page, 'SOLUSDT', 1);
  const price = liquidationPriceOf(futuresAccount, position);
  // Goes from the label to its parent, so the price is only searched for next to this label and
  // not elsewhere on the page.
  const card = page.getByText('预估强平价').locator('xpath=..');
  await card.getByText(formatDecimal(price, position.contract.priceDecimals)).waitFor();

  const before = balance();
  // Taken while the position is still open, because the estimate below needs its full quantity.
  const holding = holdingOf(position);
  const movePriceTo = (newPrice: Decimal) =>
    beginScenario('price run', { symbol: 'SOLUSDT', price: newPrice.toString(), of: 'mark' });
  // Stays just above the liquidation price first. At a price of 100, a mark price of 100.3 must
  // keep all six positions, and 99.7 must close this one.
  movePriceTo(price.plus('0.3'));
  expect(futuresAccount.positions).toHaveLength(6);
  movePriceTo(price.minus('0.3'));
  await tab(page, '仓位 (5)').waitFor();
  expect(futuresAccount.positions).toContain(other);
  expect(futuresAccount.positions).not.toContain(position);
  // The loss is counted at the liquidation price itself, not at the mark price 0.3 below it, and
  // includes the taker fee.
  const terms = { price, feeRate: new Decimal(TAKER_FEE), isolated: true };
  // The estimate comes from the app's own formula, so this also checks that app and sandbox agree
  // on the money.
  const { net } = closingEstimate(holding, holding.quantity, terms);
  expect(balance().toString()).toBe(before.plus(net ?? 0).toString());
});

test("keeps a position's sheet open when the opposite position closes, and closes it with its own position", async () => {
  const { page, futuresAccount } = await openFutures('futures positions');
  // Throws when the position is missing, so that the test stops here with a clear message.
  const findPosition = (side: string) => {
    const found = futuresAccount.positions.find(
      (position) => position.side === side && position.contract.symbol.startsWith('ETH'),
    );
    if (!found) throw new Error(`The account has no ${side} ETH position`);
    return found;
  };
  const [long, short] = [findPosition('long'), findPosition('short')];
  // Closes the position in the sandbox and pushes the change to the page, as if it had happened
  // elsewhere. No tap is involved, so the open sheet stays as it is.
  const closePosition = (position: Position) =>
    runAndPushChanges(futuresAccount, () => void closeAtMarket(futuresAccount, position));
  await tab(page, '仓位 (6)').waitFor();
  await expandCard(page, 'ETHUSDT', 1);
  await tapInView(nthButton(page, '止盈止损'));
  const sheet = dialog(page, '止盈止损');
  // Makes sure that the sheet belongs to the short position before the long one is closed. A match
  // within a longer text wouldn't prove that.
  await sheet.getByText('空', { exact: true }).waitFor();
  closePosition(long);
  // Find the tab by its text: the open sheet hides it from `getByRole`.
  await page.getByText('仓位 (5)').waitFor();
  // The sheet must still work, not just be visible, so a stop loss is set through it.
  await sheet.getByRole('textbox', { name: '亏损额' }).fill('20');
  await button(page, '确认').tap();
  await sheet.waitFor({ state: 'detached' });
  // Filters by id to show that the stop loss was attached to the short position.
  expect(
    futuresAccount.waitingTriggers().filter(({ positionId }) => positionId === short.id),
  ).toHaveLength(1);

  await tapInView(nthButton(page, '加仓'));
  await dialog(page, '加仓').waitFor();
  // Now the sheet's own position disappears, so the app has to say so and close the sheet.
  closePosition(short);
  await page.getByText('仓位不存在').waitFor();
  await dialog(page, '加仓').waitFor({ state: 'detached' });
});
