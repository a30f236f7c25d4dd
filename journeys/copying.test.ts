/*
 * Follows a lead trader's futures trades with a copy, and checks the settlement down to the last
 * decimal place. In the first test two phones share one exchange: the leader trades on one, the
 * follower starts, watches and ends the copy on the other. The test holds on to the copy and the
 * leader's account as live objects, so their positions can be read after each trade. The second
 * test edits a copy that is already running, where refused or lost requests must not cost the user
 * any input or end the copy.
 */
import { expect, test } from 'vitest';
import { Decimal } from '@/lib/decimal';
import { formatDecimal } from '@/lib/numbers';
import { giveFunds } from '../sandbox/features/assets/accounts';
import { futuresAccountOf } from '../sandbox/features/futures/FuturesAccount';
import { movePrice } from '../sandbox/features/futures/movePrice';
import { accountFromOptions } from '../sandbox/scenarios/accountFromOptions';
import {
  balanceAfterClosing,
  FOLLOWER,
  field,
  findLatestCopy,
  LEADER,
  spotBalanceOf,
  tradeAtMarket,
} from './support/copyTrading';
import { openPhone, type Phone } from './support/openPhone';
import {
  button,
  dialog,
  mainTab,
  settle,
  tab,
  visibleText,
  waitForText,
} from './support/pageElements';
import { signIn } from './support/signIn';

/** Signs the lead trader in on another phone. Returns functions that trade there. */
async function signInLeader(phone: Phone) {
  // Replaces only the page in the phone object. Helpers that take a phone then act on the leader's
  // page but still use the same exchange.
  const { page } = await phone.openAnother('/login');
  await signIn({ ...phone, page }, LEADER);
  await mainTab(page, '合约').tap();
  return tradeAtMarket({ ...phone, page });
}

test('copies trades, closes them at their take profit, and pays out the exact amount', async () => {
  const phone = await openPhone('/login');
  const { page, exchange, beginScenario } = phone;
  beginScenario('copied trader', { amount: 0, profitShare: 10 });
  // The leader trades with funds of the contract account, so the money goes there and not to the
  // spot wallet.
  giveFunds(exchange, { email: LEADER, coin: 'USDT', amount: '7000', account: 'contract' });
  await signIn(phone);
  const leader = await signInLeader(phone);
  const leaderAccount = futuresAccountOf(exchange, accountFromOptions(exchange, { email: LEADER }));
  // The later checks are relative to these two balances, so they have to be read before the copy
  // takes money from the follower.
  const before = {
    follower: spotBalanceOf(exchange, FOLLOWER),
    leader: spotBalanceOf(exchange, LEADER),
  };

  await mainTab(page, '合约').tap();
  await tab(page, '跟单').first().tap();
  await button(page, '跟单人数').tap();
  await settle(page);
  await button(page, '跟单人数').tap();
  // Taps near the upper left corner of the entry. Without a position, Playwright would tap its
  // centre.
  await button(page, 'Second').tap({ position: { x: 20, y: 20 } });
  // The reload has removed the copy trading page from the page stack. Starting the copy must still
  // lead there.
  await page.reload();
  await button(page, '立即跟单').tap();
  await field(page, '跟单金额').fill('1000');
  await button(page, '高级配置').tap();
  await field(page, '止盈比例').fill('50');
  await button(page, '立即跟单').tap();
  // The first attempt without the ticked checkbox must be refused. The amount and ratio typed
  // before are used again for the second attempt.
  await page.getByText('请先同意用户协议').waitFor();
  await page.getByRole('checkbox').check();
  await settle(page);
  await button(page, '立即跟单').tap();
  await waitForText(page, '我的跟单收益');
  // The copy exists only once its page has opened, so it can't be looked up earlier.
  const copy = findLatestCopy(exchange);
  expect(copy.balance.toString()).toBe('1000');
  // The 1000 USDT of the copy are taken from the follower's spot wallet at once.
  expect(spotBalanceOf(exchange, FOLLOWER).toString()).toBe(before.follower.minus(1000).toString());

  await leader.buy('100');
  await leader.buy('100');
  // Adds up the positions anew on each call, so the same function gives the size before and after
  // a trade.
  const copiedContracts = () =>
    copy.futuresAccount.positions.reduce((sum, { contracts }) => sum + contracts.toNumber(), 0);
  const copiedBefore = copiedContracts();
  expect(copiedBefore).toBeGreaterThan(0);
  await button(page, '跟单详情').tap();
  await tab(page, '当前跟单').tap();
  await button(page, '市价全平').waitFor();
  const leaderContracts = () =>
    leaderAccount.positions.reduce((sum, { contracts }) => sum + contracts.toNumber(), 0);
  // Has to be read before the sale, as the expected size is calculated from it. If the copy held 7
  // contracts and the leader went from 40 to 20, the copy would sell 7 × 20 / 40 = 3.5, rounded
  // down to 3, and keep 4.
  const leaderContractsBefore = leaderContracts();
  await leader.sell(50);
  // The copy sells the same share, rounded to whole contracts.
  expect(copiedContracts()).toBe(
    copiedBefore -
      Math.floor(
        (copiedBefore * (leaderContractsBefore - leaderContracts())) / leaderContractsBefore,
      ),
  );

  const [position] = copy.futuresAccount.positions;
  if (!position) throw new Error('The copy has no position');
  // Raises the mark price 2.6 % above the entry price. That is enough for the take profit of 50 %,
  // so the ratio isn't measured by the price alone.
  movePrice(exchange, position.contract, position.entryPrice.times('1.026'), { isMark: true });
  expect(copiedContracts()).toBe(0);
  // The take profit belongs to the copy, so the leader's position must stay open at the same
  // price.
  expect(leaderAccount.positions).toHaveLength(1);
  await visibleText(page, '暂无数据').waitFor({ timeout: 15_000 });

  await button(page, '取消跟单').tap();
  await dialog(page, '提示').getByText('请确认是否取消跟随该带单员').waitFor();
  await button(page, '确认').tap();
  await page.getByText('操作成功').waitFor();
  const balanceAtEnd = balanceAfterClosing(copy.futuresAccount, new Decimal(1000));
  // The leader gets 10 % of the profit only, not of the invested amount. If 1080.5 were left at
  // the end, the share would be 8.05 and the follower would get back 1072.45.
  const profitShare = balanceAtEnd.minus(1000).times('0.1').toDecimalPlaces(6);
  // With a share of zero, the check of the leader's balance below would pass even if nothing was
  // ever paid.
  expect(profitShare.gt(0)).toBe(true);
  const paidOut = balanceAtEnd.minus(profitShare);
  expect(spotBalanceOf(exchange, FOLLOWER).toString()).toBe(
    before.follower.minus(1000).plus(paidOut).toString(),
  );
  expect(spotBalanceOf(exchange, LEADER).toString()).toBe(
    before.leader.plus(profitShare).toString(),
  );

  await tab(page, '历史跟随 (1)').tap();
  // The history shows the profit after the leader's share was taken off. In the example above that
  // would be 72.45, with 8.05 listed as the share.
  await waitForText(page, `+${formatDecimal(paidOut.minus(1000), 8, { trimZeros: true })}`);
  await waitForText(page, `-${formatDecimal(profitShare, 8, { trimZeros: true })}`);
});

test('changes a running copy, and keeps the typed values when a request is refused', async () => {
  // Opens the edit page while signed out. The copy is created next, and the sign-in comes before
  // the form is used.
  const phone = await openPhone('/futuresCopierEditCopyScreen?uid=10000002');
  const { page, exchange, beginScenario } = phone;
  beginScenario('copied trader', { amount: '1000' });
  const copy = findLatestCopy(exchange);
  await signIn(phone);
  await button(page, '高级配置').tap();
  await field(page, '止损比例').fill('450');
  // The field corrects a stop loss that is too high as it is typed: 450 becomes 400.
  expect(await field(page, '止损比例').inputValue()).toBe('400');
  await field(page, '止损比例').fill('12');

  await button(page, '调整').tap();
  const amount = field(page, '请输入追加金额');
  // More than the follower has, so the exchange refuses it. The dialog must stay open and keep the
  // number, so that it can be corrected.
  await amount.fill('20000');
  await button(page, '确认追加').tap();
  await page.getByText('余额不足').waitFor();
  expect(await amount.inputValue()).toBe('20000');
  await settle(page);
  await amount.fill('234.5');
  await button(page, '确认追加').tap();
  await page.getByText('修改成功').waitFor();
  await waitForText(page, '1,234.50 USDT');
  // The stop loss of 12 hasn't been saved yet. Adding money refreshes the amount, but must not
  // reset this field.
  expect(await field(page, '止损比例').inputValue()).toBe('12');
  await settle(page);
  await button(page, '更新').tap();
  // Waits until the edit page is left, whichever page follows. The settings are read only after
  // that.
  await page.waitForURL((url) => url.pathname !== '/futuresCopierEditCopyScreen');
  expect(copy.settings.ratios.stopLoss).toBe(12);
  expect(copy.balance.toString()).toBe('1234.5');

  // If the positions can't be loaded, the dialog must warn that open positions would be closed at
  // market price.
  await page.goto(`/futuresCopierCurrentCopyDetailsScreen?uid=${copy.leader.uid}`);
  await button(page, '取消跟单').waitFor();
  // Begins after the page has loaded, so it is the request made for the dialog that loses its
  // answer.
  beginScenario('lost answers', { path: '/follow/follower/contract/current/position' });
  await button(page, '取消跟单').tap();
  await dialog(page, '提示')
    .getByText(/剩余仓位将立即以市价平仓/)
    .waitFor();
  await button(page, '取消').tap();
  // Dismissing the dialog must leave the copy running, even though the positions were unknown.
  expect(copy.isRunning).toBe(true);
});
