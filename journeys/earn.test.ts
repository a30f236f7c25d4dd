import { expect, test, vi } from 'vitest';
import { DAY } from '@/lib/dates';
import { Decimal } from '@/lib/decimal';
import { formatDecimal } from '@/lib/numbers';
import { giveFunds } from '../sandbox/features/assets/accounts';
import { accountFromOptions } from '../sandbox/scenarios/accountFromOptions';
import { openPhone, type Phone } from './support/openPhone';
import { earnIntroductionKey } from './support/readNews';
import { button, dialog, isShown, mainTab, settle, shown, tab } from './support/shown';
import { signIn } from './support/signIn';

const EMAIL = 'new@tembix.test';
const AMOUNT = '1000';
const PART = '400';
/** Interest on 1000 USDT for two whole days, at 5 % a year. */
const INTEREST = '0.27399136';

const spotOf = ({ exchange }: Phone) => {
  const account = accountFromOptions(exchange, { email: EMAIL });
  return exchange.ledger.balanceOf({ account, wallet: 'spot', coin: 'USDT' }).free.toString();
};

async function redeem({ page }: Phone, fill: () => Promise<void>) {
  await button(page, '赎回').locator('visible=true').tap();
  await page.waitForURL(/earnPositionRedeemScreen/);
  await fill();
  await settle(page);
  await button(page, '确认').locator('visible=true').tap();
  await isShown(page, '赎回成功');
}

test('lets a new user accept the terms, subscribe, earn interest for two days, and redeem everything', async () => {
  const stored = { [earnIntroductionKey('10000009')]: 'true' };
  const phone = await openPhone('/login', { scenario: 'new user', stored });
  const { page, exchange } = phone;
  giveFunds(exchange, { email: EMAIL, coin: 'USDT', amount: '1500' });
  await signIn(phone, EMAIL);

  await mainTab(page, '资产').tap();
  await button(page, '立即体验').tap();
  const letter = dialog(page, '理财风险交易确认书');
  await letter.waitFor();
  await button(page, '确认并开通理财交易').tap();
  await letter.waitFor({ state: 'detached' });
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
  await vi.waitFor(async () => expect(await subscribe.isEnabled()).toBe(true));
  await isShown(page, '0.13698630');
  await subscribe.tap();
  await isShown(page, '申购成功');
  expect(spotOf(phone)).toBe('500');

  exchange.clock.advance(3 * DAY);
  await button(page, '查看详情').tap();
  await page.waitForURL(/earnPositionDetailScreen/);
  await page.reload();
  await isShown(page, `${INTEREST} USDT`);
  await redeem(phone, () => page.getByRole('textbox', { name: '数量' }).fill(PART));
  expect(spotOf(phone)).toBe('900');
  await button(page, '确定').tap();
  await isShown(page, formatDecimal(new Decimal(AMOUNT).minus(PART).plus(INTEREST), 8));
  await redeem(phone, () => button(page, '最大').tap());
  expect(spotOf(phone)).toBe(new Decimal(1500).plus(INTEREST).toString());
  await button(page, '确定').tap();
  await isShown(page, '已赎回');

  await tab(page, '历史记录').tap();
  for (const amount of ['- 600.27399136', '- 400.00', '+ 0.13700506', '+ 0.1369863', '+ 1,000.00'])
    await isShown(page, amount);
  await page.goto('/assetsTransaction?type=spot');
  for (const amount of ['+600.27399136', '+400.00', '-1,000.00'])
    await shown(page, amount).waitFor();
});
