/*
 * Applies for two payment cards in a row: a personal one that is issued, and a business one that
 * is refused after payment. The form helpers fill in the long application, and `fillInCardHolder`
 * is shared by both. After each payment the test follows the money through `usdtBalances`: it is
 * first frozen, then either spent or returned. At the end the card list and the ledger records
 * must agree with that.
 */
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { cardBalanceOf, cardsOf } from '../sandbox/features/cards/cards';
import { accountFromOptions } from '../sandbox/scenarios/accountFromOptions';
import { CARD_STATE } from '../src/lib/cards';
import { openPhone, type Phone } from './support/openPhone';
import {
  button,
  dialog,
  mainTab,
  tab,
  visibleText,
  waitForPath,
  waitForText,
} from './support/pageElements';
import { signIn } from './support/signIn';
import { verifyUser } from './support/verifyUser';

/**
 * Keeps free and frozen amounts apart, because a payment under way moves from one to the other
 * before it is spent or refunded.
 */
const usdtBalances = ({ exchange }: Phone) => {
  const walletCoin = {
    account: accountFromOptions(exchange, {}),
    wallet: 'spot',
    coin: 'USDT',
  } as const;
  const { free, frozen } = exchange.ledger.balanceOf(walletCoin);
  return [free, frozen].map(String);
};

/**
 * Filters for visible fields, since a page below can have a field with the same label.
 */
const fillField = (page: Page, name: string, text: string) =>
  page.getByLabel(name).locator('visible=true').first().fill(text);

/**
 * The options open in a dialog of their own. The exact match avoids options that merely contain
 * the wanted text.
 */
async function choose(page: Page, field: string, option: string) {
  await page.getByRole('combobox', { name: field }).locator('visible=true').tap();
  await dialog(page, '请选择').getByText(option, { exact: true }).tap();
}

/**
 * Confirms the day that the picker offers, without choosing another.
 */
async function chooseDay(page: Page, field: string) {
  await page.getByRole('combobox', { name: field }).locator('visible=true').tap();
  await button(page, '确定').tap();
}

async function uploadPhoto(page: Page, name: string) {
  await button(page, name).tap();
  // Listens before the tap that opens the file dialog, so the event can't be missed.
  const chooser = page.waitForEvent('filechooser');
  await button(page, '上传照片').tap();
  const svg =
    '<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 9 9"><path d="M0 0h9v9H0z"/></svg>';
  await (await chooser).setFiles({
    name: 'paper.svg',
    mimeType: 'image/svg+xml',
    buffer: Buffer.from(svg),
  });
  // The preview image inside the button shows that the page has taken the photo, so the next one
  // can follow.
  await button(page, name).locator('img').waitFor();
}

async function fillInCardHolder(page: Page) {
  await fillField(page, '区号/手机', '13800000000');
  await fillField(page, '邮箱', 'erika@tembix.test');
  await fillField(page, '名字', 'Erika');
  await fillField(page, '姓氏', 'Mustermann');
  await chooseDay(page, '生日');
  await fillField(page, '邮政编码', '10115');
  // The country comes before the city, which has to belong to it.
  await choose(page, '国家', '德国');
  await choose(page, '城市', '柏林');
  await fillField(page, '地址', 'Hauptstr 1');
}

test('issues a personal card, and refunds the payment for a business card that is refused', async () => {
  const phone = await openPhone('/login', { scenario: 'identity passed' });
  const { page, beginScenario } = phone;
  await signIn(phone);
  beginScenario('authenticator');
  await mainTab(page, '资产').tap();
  await tab(page, '卡片').tap();
  await waitForText(page, '欢迎使用 Tembix Card');
  // This user has already passed the identity check, so the introduction leaves it out.
  await button(page, '下一步').tap();
  await button(page, '完成').tap();

  await button(page, '申请一张卡').tap();
  await waitForText(page, '卡片商店');
  await waitForText(page, '$10.00');
  // The personal card is the second one in the shop.
  await button(page, '卡片商店 2').tap();
  await waitForText(page, '$15.00');
  await button(page, '选择此BIN').tap();

  await fillField(page, '名字', 'Erika');
  await fillField(page, '姓氏', 'Mustermann');
  await choose(page, '性别', '女');
  await choose(page, '职业', '软件开发');
  await fillInCardHolder(page);
  await button(page, '下一步').tap();
  await choose(page, '国籍', '德国');
  await choose(page, '证件类型', '护照');
  await fillField(page, '证件号码', 'C01X00T47');
  await chooseDay(page, '证件签发日期');
  await chooseDay(page, '证件有效期限');
  for (const name of ['证件正面照片', '证件背面照片', '脸部/自拍照片']) {
    await uploadPhoto(page, name);
  }
  await button(page, '下一步').tap();
  await button(page, '去充值').tap();
  await fillField(page, '首次充值', '100');
  // 100 for the top-up and 15 for the card make 115, so 1 USDT is charged on top.
  await button(page, '支付 116 USDT').tap();
  await verifyUser(phone);
  await waitForText(page, '申请成功');
  // 12500.5 minus 116 is free, and the 116 are only frozen while the application is open.
  expect(usdtBalances(phone)).toEqual(['12384.5', '116']);
  await button(page, '确认').tap();
  await waitForText(page, '申请中');
  // The frozen 116 disappear without returning to the free amount: the card was issued and the
  // payment is final.
  await expect.poll(() => usdtBalances(phone), { timeout: 20_000 }).toEqual(['12384.5', '0']);

  // Begins after the first card is settled, so that only the second application is refused.
  beginScenario('card applications', { end: 'card refused' });
  await mainTab(page, '首页').tap();
  await visibleText(page, 'Tembix Card').tap();
  await waitForPath(page, '/zIzavScreen');
  await button(page, '卡片 2').tap();
  await button(page, '申请新卡').tap();
  await waitForText(page, '$10.00');
  // The business card is the first one in the shop, so no other card has to be selected before.
  await button(page, '选择此BIN').tap();
  await fillInCardHolder(page);
  await button(page, '下一步').tap();
  await button(page, '去充值').tap();
  await fillField(page, '首次充值', '100');
  await button(page, '支付 111.5 USDT').tap();
  await verifyUser(phone);
  await waitForText(page, '持卡人信息审核中');
  // 12384.5 minus 111.5. The payment is frozen again while the card holder is checked.
  expect(usdtBalances(phone)).toEqual(['12273', '111.5']);
  await waitForText(page, /^发卡机构未能核实持卡人信息/);
  // The full 111.5 return to the free amount, including the price of the card and the charge.
  expect(usdtBalances(phone)).toEqual(['12384.5', '0']);
  await button(page, '确认').tap();
  await waitForText(page, '创建持卡人失败');
  await button(page, '返回').last().tap();
  await button(page, '返回').last().tap();
  await waitForText(page, '申请失败');
  const account = accountFromOptions(phone.exchange, {});
  const cards = cardsOf(phone.exchange, account).all;
  // The newer application comes first. The refused card holds nothing, and the issued one holds
  // the full top-up of 100, without the 16 paid on top.
  expect(cards.map((card) => [card.state, `${cardBalanceOf(card)}`])).toEqual([
    [CARD_STATE.failed, '0'],
    [CARD_STATE.active, '100'],
  ]);
  const records = phone.exchange.ledger.recordsOf(account).filter(({ kind }) => kind === 'card');
  // The refused payment was only frozen and released, so it leaves no card record. The single
  // record belongs to the issued card.
  expect(records.map(({ amount }) => `${amount}`)).toEqual(['-116']);
});
