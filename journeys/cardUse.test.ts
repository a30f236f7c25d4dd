/*
 * Takes one active payment card through top-ups, revealing its details, freezing and merchant
 * charges. Steps on the page alternate with direct calls to the exchange: `advanceSeconds` moves
 * its clock and `payInCafe` charges the card from outside. The amounts build on each other, from
 * $100.00 on the card and 12389 USDT in the wallet, so changing one step shifts the later numbers.
 * Actions that need verification go through `verifyWithNewCode`.
 */
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { chargeByMerchant } from '../sandbox/features/cards';
import { cardsOf } from '../sandbox/features/cards/cards';
import { totalOf } from '../sandbox/ledger/Ledger';
import { accountFromOptions } from '../sandbox/scenarios/accountFromOptions';
import { CARD_STATE } from '../src/lib/cards';
import { openPhone, type Phone } from './support/openPhone';
import { button, dialog, mainTab, settle, tab, waitForText } from './support/pageElements';
import { signIn } from './support/signIn';
import { verifyUser } from './support/verifyUser';

const usdtBalance = ({ exchange }: Phone) =>
  totalOf(
    exchange.ledger.balanceOf({
      account: accountFromOptions(exchange, {}),
      wallet: 'spot',
      coin: 'USDT',
    }),
  ).toString();

/**
 * The clock counts in milliseconds.
 */
const advanceSeconds = ({ exchange }: Phone, seconds: number) =>
  exchange.clock.advance(seconds * 1000);

/** Charges the card 20 EUR: 22 USD plus 0.55 USD in fees. Returns the payment's state. */
const payInCafe = ({ exchange }: Phone) =>
  chargeByMerchant(exchange, { amount: '20', currency: 'EUR', merchant: 'Café Central' }).state;

/**
 * Moves the clock on to the next authenticator code before verifying: the exchange accepts each
 * code only once.
 */
async function verifyWithNewCode(phone: Phone) {
  advanceSeconds(phone, 30);
  await verifyUser(phone);
}

async function topUp(phone: Phone, amount: string) {
  const { page } = phone;
  await page.getByRole('button', { name: /^充值数量/ }).tap();
  const keypad = dialog(page, '充值');
  // Taps one key per character, including the decimal point: '12.34' takes five taps.
  for (const digit of amount) await keypad.getByRole('button', { name: digit, exact: true }).tap();
  await keypad.getByRole('button', { name: '充值', exact: true }).tap();
  await dialog(page, '确认充值').getByRole('button', { name: '确认' }).tap();
  await verifyWithNewCode(phone);
  await dialog(page, '申请成功').getByRole('button', { name: '确认' }).tap();
}

/**
 * Looks the card up again on each call, so polling sees new states. The result is undefined if the
 * user has no card.
 */
const cardOf = ({ exchange }: Phone) => cardsOf(exchange, accountFromOptions(exchange, {})).all[0];

/** Freezes or unfreezes the card. The exchange takes a few seconds for it. */
async function changeFreezing(phone: Phone, name: string, state: string) {
  const { page } = phone;
  await button(page, name).last().tap();
  await dialog(page, `${name} Tembix Card`)
    .getByRole('button', { name: `${name}卡片` })
    .tap();
  await verifyWithNewCode(phone);
  // Waits for the state on the exchange, not for a text on the page, because later charges depend
  // on that state.
  await expect.poll(() => cardOf(phone)?.state, { timeout: 20_000 }).toBe(state);
}

const goBack = async (page: Page) => {
  await button(page, '返回').tap();
  await settle(page);
};

test('tops up, reveals, freezes and charges a card, with exact amounts', async () => {
  const phone = await openPhone('/login');
  const { page, beginScenario } = phone;
  await signIn(phone);
  beginScenario('authenticator');
  beginScenario('payment cards', { states: ['active'] });
  // Holds top-ups back, so that one of the two below can still be withdrawn.
  beginScenario('card outcomes', { topUps: 'waits' });
  await mainTab(page, '资产').tap();
  await tab(page, '卡片').tap();
  await waitForText(page, '$100.00');
  expect(usdtBalance(phone)).toBe('12389');

  await button(page, '充值').tap();
  await topUp(phone, '12.34');
  // The amount field must be empty again after a top-up.
  await topUp(phone, '12.34');
  // Both top-ups were accepted but are still waiting, so the total in the wallet is unchanged.
  expect(usdtBalance(phone)).toBe('12389');
  // Two top-ups of the same amount match. One is withdrawn and the other goes on to reach the
  // card.
  await page
    .getByRole('button', { name: /^充值金额 12\.34 USDT/ })
    .first()
    .tap();
  await dialog(page, '充值撤销').getByRole('button', { name: '确认' }).tap();
  await waitForText(page, '充值已撤回');
  // Begins the scenario again without `topUps: 'waits'`, so the remaining top-up can proceed.
  beginScenario('card outcomes');
  // The transfer of the top-up only starts when its review has ended.
  advanceSeconds(phone, 20);
  advanceSeconds(phone, 5);
  await waitForText(page, '112.34');
  // The card gains 12.34, from 100 to 112.34, while the wallet loses 12.5251. The difference of
  // 0.1851 is 1.5 % of the top-up.
  expect(usdtBalance(phone)).toBe('12376.4749');
  await goBack(page);

  await button(page, '凭证').tap();
  await verifyWithNewCode(phone);
  // Groups the digits in fours as the page shows them: '1234567812345678' becomes '1234 5678 1234
  // 5678'. The lookahead keeps a space from being added at the end.
  await waitForText(page, cardOf(phone)?.number.replace(/\d{4}(?=\d)/g, '$& ') ?? '');
  await goBack(page);
  // The browser's forward button must not reveal the card again without verification.
  await page.goForward();
  await settle(page);
  // `count` doesn't wait, so the page has to settle first. Otherwise details that appear a moment
  // later would go unnoticed.
  expect(await page.getByText('CVV/CVC').count()).toBe(0);

  await changeFreezing(phone, '冻结', CARD_STATE.frozen);
  await button(page, '解冻').first().waitFor();
  // A frozen card refuses the charge, so $112.34 must still be there after unfreezing.
  expect(payInCafe(phone)).toBe('failed');
  await changeFreezing(phone, '解冻', CARD_STATE.active);
  await waitForText(page, '$112.34');
  expect(payInCafe(phone)).toBe('authorized');
  // 112.34 minus 22.55, which is the 22 USD for 20 EUR plus 0.55 in fees.
  await waitForText(page, '$89.79');
  await waitForText(page, '消费 | 失败');
  await page.getByRole('button', { name: /^Café Central -20 EUR/ }).tap();
  await waitForText(page, '0.33 USD');
  await goBack(page);
  await button(page, '对账单').tap();
  await waitForText(page, '22.55');
  await waitForText(page, '-20 EUR');
  // Merchant charges are paid from the card's balance, so the wallet is the same as after the
  // top-up.
  expect(usdtBalance(phone)).toBe('12376.4749');
});
