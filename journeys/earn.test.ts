/*
 * Takes a new user through the whole life of a flexible earn product: accepting the terms,
 * subscribing, earning interest, and redeeming in two parts. The page makes each request, the
 * sandbox's clock lets the days pass, and the spot balance in the ledger is checked after each
 * movement. The amounts form a chain from 1500 USDT to 1500 plus the interest, so a step can't be
 * moved or left out alone.
 */
import { expect, test, vi } from 'vitest';
import { DAY } from '@/lib/dates';
import { Decimal } from '@/lib/decimal';
import { formatDecimal } from '@/lib/numbers';
import { giveFunds } from '../sandbox/features/assets/accounts';
import { accountFromOptions } from '../sandbox/scenarios/accountFromOptions';
import { earnIntroductionKey } from './support/introductions';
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

const EMAIL = 'new@tembix.test';
const AMOUNT = '1000';
const REDEEMED_AMOUNT = '400';
/** Interest on 1000 USDT for two whole days, at 5 % a year. */
const INTEREST = '0.27399136';

const spotBalance = ({ exchange }: Phone) => {
  const account = accountFromOptions(exchange, { email: EMAIL });
  return exchange.ledger.balanceOf({ account, wallet: 'spot', coin: 'USDT' }).free.toString();
};

/**
 * The caller decides how the amount is entered: typed, or with the button for the maximum. It's
 * filled in only after the redeem screen has opened. The success page stays open, and the caller
 * has to leave it.
 */
async function redeem({ page }: Phone, fill: () => Promise<void>) {
  await button(page, '赎回').locator('visible=true').tap();
  await page.waitForURL(/earnPositionRedeemScreen/);
  await fill();
  await settle(page);
  await button(page, '确认').locator('visible=true').tap();
  await waitForText(page, '赎回成功');
}

test('lets a new user accept the terms, subscribe, earn interest for two days, and redeem everything', async () => {
  const stored = { [earnIntroductionKey('10000009')]: 'true' };
  const phone = await openPhone('/login', { scenario: 'new user', stored });
  const { page, exchange } = phone;
  giveFunds(exchange, { email: EMAIL, coin: 'USDT', amount: '1500' });
  await signIn(phone, EMAIL);

  await mainTab(page, '资产').tap();
  await button(page, '立即体验').tap();
  const termsDialog = dialog(page, '理财风险交易确认书');
  await termsDialog.waitFor();
  await button(page, '确认并开通理财交易').tap();
  // The next tap has to wait until the dialog is gone from the page.
  await termsDialog.waitFor({ state: 'detached' });
  await button(page, '申购').tap();
  await page.waitForURL(/earnHomeScreen/);
  await settle(page);
  await page
    .getByRole('button', { name: /^申购 / })
    .locator('visible=true')
    .first()
    .tap();
  await page.waitForURL(/earnSubscribeScreen/);
  await page.getByRole('button', { name: /^活期/ }).tap();
  const subscribe = button(page, '立即申购').locator('visible=true');
  await page.getByRole('textbox', { name: '数量' }).fill(AMOUNT);
  // The button becomes enabled some time after the amount is filled in, so the check is repeated
  // until it passes.
  await vi.waitFor(async () => expect(await subscribe.isEnabled()).toBe(true));
  // The interest of one day: 1000 × 0.05 / 365 = 0.13698630, cut to eight decimals.
  await waitForText(page, '0.13698630');
  await subscribe.tap();
  await waitForText(page, '申购成功');
  expect(spotBalance(phone)).toBe('500');

  exchange.clock.advance(3 * DAY);
  await button(page, '查看详情').tap();
  await page.waitForURL(/earnPositionDetailScreen/);
  // Loads the position again after the clock has moved.
  await page.reload();
  await waitForText(page, `${INTEREST} USDT`);
  await redeem(phone, () => page.getByRole('textbox', { name: '数量' }).fill(REDEEMED_AMOUNT));
  expect(spotBalance(phone)).toBe('900');
  await button(page, '确定').tap();
  await waitForText(
    page,
    formatDecimal(new Decimal(AMOUNT).minus(REDEEMED_AMOUNT).plus(INTEREST), 8),
  );
  // Redeems the other 600 with all the interest: 900 + 600.27399136 = 1500.27399136.
  await redeem(phone, () => button(page, '最大').tap());
  expect(spotBalance(phone)).toBe(new Decimal(1500).plus(INTEREST).toString());
  await button(page, '确定').tap();
  await waitForText(page, '已赎回');

  await tab(page, '历史记录').tap();
  // The second day earns interest on the first day's too: 1000.1369863 × 0.05 / 365 = 0.13700506.
  // Together with 0.1369863, that makes INTEREST.
  for (const amount of ['- 600.27399136', '- 400.00', '+ 0.13700506', '+ 0.1369863', '+ 1,000.00'])
    await waitForText(page, amount);
  await page.goto('/assetsTransaction?type=spot');
  // The same movements seen from the spot wallet, so the signs are reversed.
  for (const amount of ['+600.27399136', '+400.00', '-1,000.00'])
    await visibleText(page, amount).waitFor();
});
