/*
 * Follows two USDT deposits through the wallet screens, then a transfer to futures and one back.
 * Taps and typed amounts go through the page, while balances are read from the sandbox's ledger,
 * so screen and ledger are checked against each other. The steps build on one another: both
 * deposits must be credited before the first transfer, and each later amount follows from the
 * balance before it.
 */
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { totalOf, type WalletKind } from '../sandbox/ledger/Ledger';
import { openPhone, type Phone } from './support/openPhone';
import { button } from './support/shown';
import { signIn } from './support/signIn';

const EMAIL = 'demo@tembix.test';
/** A deposit has to be confirmed twenty times, once a second. */
const CONFIRMED = { timeout: 40_000 };
const LATER = { timeout: 10_000 };

/**
 * Reads the ledger directly and returns the total as text, so the comparison covers each digit and
 * no number rounding can hide a difference.
 */
function usdtOf({ exchange }: Phone, wallet: WalletKind): string {
  const account = exchange.accounts.findByEmail(EMAIL);
  if (!account) throw new Error('no account');
  return totalOf(exchange.ledger.of({ account, wallet, coin: 'USDT' })).toString();
}

/**
 * Strings must match the whole text, so "0 USDT" doesn't match "100 USDT". The last locator drops
 * matches that are in the page but not visible.
 */
const shown = (page: Page, text: string | RegExp) =>
  page.getByText(text, typeof text === 'string' ? { exact: true } : {}).locator('visible=true');

async function transfer(page: Page, amount: string) {
  await page.getByRole('textbox', { name: '数量' }).fill(amount);
  await button(page, '确认').tap();
  await shown(page, '划转成功').waitFor(LATER);
}

test('coins are deposited, seen to arrive, moved to futures and back, to the last digit', async () => {
  const phone = await openPhone('/login');
  const { page, begin } = phone;
  await signIn(phone);
  await button(page, '资产').tap();
  await button(page, '充币').first().tap();
  await shown(page, '链上充值').tap();
  await shown(page, 'Tether').first().tap();

  await shown(page, '暂不支持充币').waitFor(LATER);
  await page.getByRole('button', { name: /^TRC20/ }).tap();
  const address = await shown(page, /^T[1-9A-HJ-NP-Za-km-z]{33}$/)
    .first()
    .innerText();
  // Without this permission, reading the clipboard below would be rejected.
  await page.context().grantPermissions(['clipboard-read', 'clipboard-write']);
  await button(page, '复制地址').tap();
  expect(await page.evaluate(() => navigator.clipboard.readText())).toBe(address);

  begin('deposit', { email: EMAIL, coin: 'USDT', network: 'TRC20', amount: '25.123456' });
  begin('deposit', { email: EMAIL, coin: 'USDT', network: 'TRC20', amount: '0.5' });
  await button(page, '充值记录').tap();
  // Both deposits may be counting confirmations, so the first match is enough.
  await shown(page, /^确认中 \d+\/20$/)
    .first()
    .waitFor(LATER);
  await shown(page, '+25.123456').tap();
  await shown(page, address).waitFor(LATER);
  await shown(page, '已完成').waitFor(CONFIRMED);
  // Includes the second deposit: 12500 + 25.123456 + 0.5 = 12525.623456.
  expect(usdtOf(phone, 'spot')).toBe('12525.623456');

  await page.goto('/dwTransferScreen?fromAccount=spot&toAccount=future&coin=USDT');
  await shown(page, '12,525.623456 USDT').waitFor(LATER);
  await transfer(page, '100.000001');
  await shown(page, '12,425.623455 USDT').waitFor(LATER);
  expect(usdtOf(phone, 'futures')).toBe('3100.000001');

  await button(page, '交换账户').tap();
  await shown(page, '3,100.000001 USDT').waitFor(LATER);
  await button(page, '全部').tap();
  await button(page, '确认').tap();
  await shown(page, '0 USDT').waitFor(LATER);
  // The way back moves the full futures balance: 12425.623455 + 3100.000001 = 15525.623456.
  expect([usdtOf(phone, 'spot'), usdtOf(phone, 'futures')]).toEqual(['15525.623456', '0']);
}, 120_000);
