import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { chargeByMerchant } from '../sandbox/features/cards';
import { cardsOf } from '../sandbox/features/cards/cards';
import { totalOf } from '../sandbox/ledger/Ledger';
import { accountIn } from '../sandbox/scenarios/accountIn';
import { CARD_STATE } from '../src/lib/cards';
import { openPhone, type Phone } from './support/openPhone';
import { prove } from './support/prove';
import { button, dialog, isShown, mainTab, settle, tab } from './support/shown';
import { signIn } from './support/signIn';

const usdtOf = ({ exchange }: Phone) =>
  totalOf(
    exchange.ledger.of({ account: accountIn(exchange, {}), wallet: 'spot', coin: 'USDT' }),
  ).toString();

const pass = ({ exchange }: Phone, seconds: number) => exchange.clock.moveOn(seconds * 1000);

/** What becomes of 20 EUR in a café: 22 USD, and fees of 0.55. */
const payInCafe = ({ exchange }: Phone) =>
  chargeByMerchant(exchange, { amount: '20', currency: 'EUR', merchant: 'Café Central' }).state;

/** An authenticator's code counts once: this waits for the next. */
async function proveAnew(phone: Phone) {
  pass(phone, 30);
  await prove(phone);
}

async function topUp(phone: Phone, amount: string) {
  const { page } = phone;
  await page.getByRole('button', { name: /^充值数量/ }).tap();
  const keypad = dialog(page, '充值');
  for (const digit of amount) await keypad.getByRole('button', { name: digit, exact: true }).tap();
  await keypad.getByRole('button', { name: '充值', exact: true }).tap();
  await dialog(page, '确认充值').getByRole('button', { name: '确认' }).tap();
  await proveAnew(phone);
  await dialog(page, '申请成功').getByRole('button', { name: '确认' }).tap();
}

const cardOf = ({ exchange }: Phone) => cardsOf(exchange, accountIn(exchange, {})).all[0];

/** It takes some seconds. */
async function changeFreezing(phone: Phone, name: string, state: string) {
  const { page } = phone;
  await button(page, name).last().tap();
  await dialog(page, `${name} Tembix Card`)
    .getByRole('button', { name: `${name}卡片` })
    .tap();
  await proveAnew(phone);
  await expect.poll(() => cardOf(phone)?.state, { timeout: 20_000 }).toBe(state);
}

const goBack = async (page: Page) => {
  await button(page, '返回').tap();
  await settle(page);
};

test('a card is topped up, read, frozen and paid with, and every sum is right', async () => {
  const phone = await openPhone('/login');
  const { page, begin } = phone;
  await signIn(phone);
  begin('authenticator');
  begin('payment cards', { states: ['active'] });
  begin('card outcomes', { topUps: 'waits' });
  await mainTab(page, '资产').tap();
  await tab(page, '卡片').tap();
  await isShown(page, '$100.00');
  expect(usdtOf(phone)).toBe('12389');

  await button(page, '充值').tap();
  await topUp(phone, '12.34');
  // What was sent doesn't stand there to be sent again.
  await topUp(phone, '12.34');
  expect(usdtOf(phone)).toBe('12389');
  await page
    .getByRole('button', { name: /^充值金额 12\.34 USDT/ })
    .first()
    .tap();
  await dialog(page, '充值撤销').getByRole('button', { name: '确认' }).tap();
  await isShown(page, '充值已撤回');
  begin('card outcomes');
  pass(phone, 20);
  pass(phone, 5);
  await isShown(page, '112.34');
  expect(usdtOf(phone)).toBe('12376.4749');
  await goBack(page);

  await button(page, '凭证').tap();
  await proveAnew(phone);
  await isShown(page, cardOf(phone)?.number.replace(/\d{4}(?=\d)/g, '$& ') ?? '');
  await goBack(page);
  // Going forward again is no way around the proof.
  await page.goForward();
  await settle(page);
  expect(await page.getByText('CVV/CVC').count()).toBe(0);

  await changeFreezing(phone, '冻结', CARD_STATE.frozen);
  await button(page, '解冻').first().waitFor();
  expect(payInCafe(phone)).toBe('failed');
  await changeFreezing(phone, '解冻', CARD_STATE.active);
  await isShown(page, '$112.34');
  expect(payInCafe(phone)).toBe('authorized');
  await isShown(page, '$89.79');
  await isShown(page, '消费 | 失败');
  await page.getByRole('button', { name: /^Café Central -20 EUR/ }).tap();
  await isShown(page, '0.33 USD');
  await goBack(page);
  await button(page, '对账单').tap();
  await isShown(page, '22.55');
  await isShown(page, '-20 EUR');
  expect(usdtOf(phone)).toBe('12376.4749');
});
