/*
 * Follows a lead trader from the application to giving up the role, with a follower whose money
 * copies the trades. The page plays the trader, while scenarios supply the review and the
 * follower. The expected profit share is worked out from the copy's account and then compared with
 * the page and with both spot balances, so the steps have to run in this order.
 */
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { DAY } from '@/lib/dates';
import { Decimal } from '@/lib/decimal';
import { formatDecimal } from '@/lib/numbers';
import { giveFunds } from '../sandbox/features/assets/accounts';
import { movePrice } from '../sandbox/features/futures/movePrice';
import {
  balanceAfterClosing,
  FOLLOWER,
  field,
  findLatestCopy,
  LEADER,
  spotBalanceOf,
  tradeAtMarket,
} from './support/copyTrading';
import { openPhone } from './support/openPhone';
import { button, dialog, mainTab, tab, visibleText, waitForText } from './support/pageElements';
import { signIn } from './support/signIn';

/**
 * Built in memory, so the upload needs no file on disk.
 */
const PHOTO = {
  name: 'me.svg',
  mimeType: 'image/svg+xml',
  buffer: Buffer.from(
    '<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 9 9"><path d="M0 0h9v9H0z"/></svg>',
  ),
};

async function uploadPhoto(page: Page, name: string) {
  await button(page, name).tap();
  // Starts listening before the tap that opens the file chooser, or the event could be missed.
  const chooser = page.waitForEvent('filechooser');
  await button(page, '上传照片').tap();
  await (await chooser).setFiles(PHOTO);
  // Returns only when the form is visible again and offers to remove the photo, so the next step
  // can't run ahead of the upload.
  await visibleText(page, name).waitFor();
  await button(page, '移除第 1 张照片').locator('visible=true').waitFor();
}

/**
 * Expects the copy trading tab to be open, and leaves it showing that the application is under
 * review.
 */
async function applyAsLeadTrader(page: Page) {
  await waitForText(page, '申请成为带单员');
  await page.getByText('立即申请').tap();
  await uploadPhoto(page, '上传证明材料(选填)');
  await button(page, '下一步').tap();
  await uploadPhoto(page, '头像');
  await field(page, '昵称').fill('稳健');
  await page.getByRole('checkbox').check();
  await button(page, '提交申请').tap();
  await waitForText(page, '您已提交成功，请耐心等待申请结果');
  await button(page, '我知道了').tap();
  await waitForText(page, '带单员审核中');
}

test('accepts a lead trader, pays their profit share, and lets them give up the role', async () => {
  const phone = await openPhone('/login');
  const { page, exchange, beginScenario } = phone;
  giveFunds(exchange, { email: LEADER, coin: 'USDT', amount: '7000', account: 'contract' });
  await signIn(phone, LEADER);
  await mainTab(page, '合约').tap();
  await tab(page, '跟单').first().tap();
  await applyAsLeadTrader(page);
  beginScenario('lead review passed', { email: LEADER });
  // The page isn't reloaded, so it has to notice the passed review by itself. The longer timeout
  // allows for that.
  await button(page, '带单设置').tap({ timeout: 15_000 });

  // The new value must be saved even if the user leaves the page right after typing.
  await field(page, '分润配置').fill('20');
  await page.goBack();
  await waitForText(page, '20.00%');

  beginScenario('copied trader', { amount: '1000' });
  const copy = findLatestCopy(exchange);
  // Taken after the copy has started, so the follower's balance no longer contains the 1,000 USDT
  // put into it.
  const before = {
    follower: spotBalanceOf(exchange, FOLLOWER),
    leader: spotBalanceOf(exchange, LEADER),
  };
  await button(page, '发起带单').tap();
  const trade = await tradeAtMarket(phone);
  await trade.buy('200');
  const [position] = copy.futuresAccount.positions;
  if (!position) throw new Error('The copy has no position');
  // Raises the price 3% above the copy's entry, for example from 50,000 to 51,500, so that closing
  // brings a profit to share.
  movePrice(exchange, position.contract, position.entryPrice.times('1.03'));
  await trade.sell(100);
  const balanceAtEnd = balanceAfterClosing(copy.futuresAccount, new Decimal(1000));
  // The trader gets 20% of the profit, rounded down to six decimals. If the copy ends with
  // 1,012.3456789 USDT, the share of 2.46913578 becomes 2.469135.
  const profitShare = balanceAtEnd.minus(1000).times('0.2').toDecimalPlaces(6, Decimal.ROUND_DOWN);
  // With a share of zero, the balance checks below would pass even if nothing were paid.
  expect(profitShare.gt(0)).toBe(true);

  await tab(page, '跟单').first().tap();
  await tab(page, '带单分润').tap();
  await waitForText(page, `+${formatDecimal(profitShare, 6)}`);
  // The page shows the share before it is paid. Moving the exchange's clock on by a day triggers
  // the payment.
  exchange.clock.advance(DAY);
  expect(spotBalanceOf(exchange, LEADER).toString()).toBe(
    before.leader.plus(profitShare).toString(),
  );
  expect(copy.paidShare.toString()).toBe(profitShare.toString());

  await page.goto('/futuresCopyTradingMainScreen');
  await button(page, '我的').tap();
  await tab(page, '带单分润').tap();
  await tab(page, '历史分润').tap();
  // Uses the exchange's clock, which is now a day ahead of the real one.
  const today = new Date(exchange.now()).toISOString().slice(0, 10);
  await button(page, today).locator('visible=true').tap();
  await dialog(page, '分润明细')
    .getByText(`+${formatDecimal(profitShare, 6)}`)
    .waitFor();
  await page.keyboard.press('Escape');

  await tab(page, '跟随用户').tap();
  await button(page, '移除').tap();
  await button(page, '确认').tap();
  await waitForText(page, '移除成功');
  // Removing the follower returns what is left of the copy. With the numbers above, that is
  // 1,012.3456789 − 2.469135 = 1,009.8765439 USDT.
  expect(spotBalanceOf(exchange, FOLLOWER).toString()).toBe(
    before.follower.plus(balanceAtEnd).minus(profitShare).toString(),
  );

  await button(page, '带单设置').tap();
  await button(page, '放弃带单').tap();
  await dialog(page, '放弃带单资格').getByRole('button', { name: '确认' }).tap();
  // Being offered the application again shows that the role has ended.
  await waitForText(page, '申请成为带单员');
});
