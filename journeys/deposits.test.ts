/*
 * Takes two USDT deposits from the copied address to the credited balance, then moves coins to
 * futures and everything back. The page does the tapping, the sandbox's clock supplies the waiting
 * time, and the ledger gives the exact balances to compare. Each step starts from the balance that
 * the step before it left, so their order can't change.
 */
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { totalOf, type WalletKind } from '../sandbox/ledger/Ledger';
import { accountFromOptions } from '../sandbox/scenarios/accountFromOptions';
import { openPhone, type Phone } from './support/openPhone';
import { button, mainTab, settle, visibleText } from './support/pageElements';
import { signIn } from './support/signIn';

const EMAIL = 'demo@tembix.test';

/**
 * Returns the wallet's total as text. Comparing text keeps all six decimals, and the ledger is
 * read anew at each call.
 */
function usdtBalance({ exchange }: Phone, wallet: WalletKind): string {
  const account = accountFromOptions(exchange, { email: EMAIL });
  return totalOf(exchange.ledger.balanceOf({ account, wallet, coin: 'USDT' })).toString();
}

/**
 * Returns once the success message is visible, so the callers can then look for the new balance.
 */
async function transfer(page: Page, amount: string) {
  await page.getByRole('textbox', { name: '数量' }).fill(amount);
  await button(page, '确认').tap();
  await visibleText(page, '划转成功').waitFor();
}

test('confirms deposits, and transfers coins to futures and back, exact to the last digit', async () => {
  const phone = await openPhone('/login');
  const { page, exchange, beginScenario } = phone;
  await signIn(phone);
  await mainTab(page, '资产').tap();
  await button(page, '充币').first().tap();
  await visibleText(page, '链上充值').tap();
  await visibleText(page, 'Tether').tap();

  await visibleText(page, '暂不支持充币').waitFor();
  await page.getByRole('button', { name: /^TRC20/ }).tap();
  const address = await visibleText(page, /^T[1-9A-HJ-NP-Za-km-z]{33}$/).innerText();
  await page.context().grantPermissions(['clipboard-read', 'clipboard-write']);
  await button(page, '复制地址').tap();
  expect(await page.evaluate(() => navigator.clipboard.readText())).toBe(address);

  // Two deposits run at once. Their different amounts let the test open the first by its text.
  beginScenario('deposit', { email: EMAIL, coin: 'USDT', network: 'TRC20', amount: '25.123456' });
  beginScenario('deposit', { email: EMAIL, coin: 'USDT', network: 'TRC20', amount: '0.5' });
  await button(page, '充值记录').tap();
  // Has to come before the clock moves, because the confirming state is gone once the deposits are
  // complete.
  await visibleText(page, /^确认中 \d+\/20$/).waitFor();
  await visibleText(page, '+25.123456').tap();
  await visibleText(page, address).waitFor();
  // A deposit needs 20 confirmations, one per second.
  exchange.clock.advance(20_000);
  await visibleText(page, '已完成').waitFor();
  // One advance completes both deposits: 12500 + 25.123456 + 0.5.
  expect(usdtBalance(phone, 'spot')).toBe('12525.623456');

  await page.goto('/dwTransferScreen?fromAccount=spot&toAccount=future&coin=USDT');
  await visibleText(page, '12,525.623456 USDT').waitFor();
  await transfer(page, '100.000001');
  await visibleText(page, '12,425.623455 USDT').waitFor();
  expect(usdtBalance(phone, 'futures')).toBe('3100.000001');

  // Wait, because a tap that follows sooner would count as a double tap.
  await settle(page);
  await button(page, '交换账户').tap();
  await visibleText(page, '3,100.000001 USDT').waitFor();
  // Fills in the whole futures balance, so 3100.000001 goes back and exactly 0 stays.
  await button(page, '全部').tap();
  await button(page, '确认').tap();
  await visibleText(page, '0 USDT').waitFor();
  expect([usdtBalance(phone, 'spot'), usdtBalance(phone, 'futures')]).toEqual([
    '15525.623456',
    '0',
  ]);
});
