import { deflateSync } from 'node:zlib';
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { profileOf } from '../sandbox/features/session';
import { accountFromOptions } from '../sandbox/scenarios/accountFromOptions';
import { openPhone, type Phone } from './support/openPhone';
import { button, dialog, settle } from './support/pageElements';
import { signIn } from './support/signIn';

/** Returns a PNG file with a single grey pixel. */
function createPng(): Buffer {
  const crcTable = Array.from({ length: 256 }, (_, byte) => {
    let rest = byte;
    for (let bit = 0; bit < 8; bit += 1) rest = rest & 1 ? (rest >>> 1) ^ 0xedb88320 : rest >>> 1;
    return rest >>> 0;
  });
  const checksumOf = (data: Buffer) =>
    (data.reduce((sum, byte) => (crcTable[(sum ^ byte) & 255] ?? 0) ^ (sum >>> 8), -1) ^ -1) >>> 0;
  const chunk = (name: string, data: Buffer) => {
    const body = Buffer.concat([Buffer.from(name), data]);
    const [length, sum] = [Buffer.alloc(4), Buffer.alloc(4)];
    length.writeUInt32BE(data.length);
    sum.writeUInt32BE(checksumOf(body));
    return Buffer.concat([length, body, sum]);
  };
  const size = Buffer.from([0, 0, 0, 1, 0, 0, 0, 1, 8, 0, 0, 0, 0]);
  return Buffer.concat([
    Buffer.from('89504e470d0a1a0a', 'hex'),
    chunk('IHDR', size),
    chunk('IDAT', deflateSync(Buffer.from([0, 128]))),
    chunk('IEND', Buffer.alloc(0)),
  ]);
}

async function upload(page: Page, open: () => Promise<void>, source: string) {
  await open();
  const [chooser] = await Promise.all([
    page.waitForEvent('filechooser'),
    page.getByRole('dialog').getByRole('button', { name: source }).tap(),
  ]);
  await chooser.setFiles({ name: 'photo.png', mimeType: 'image/png', buffer: createPng() });
}

async function openPersonalCentre(phone: Phone) {
  await signIn(phone);
  await phone.page.getByRole('button', { name: 'Tembix' }).first().tap();
  await phone.page.getByText('UID 10000001').waitFor();
}

test('saves a new nickname, picture and language, and keeps name and language after a restart', async () => {
  const phone = await openPhone('/login');
  const { page } = phone;
  await openPersonalCentre(phone);
  await button(page, '用户资料').tap({ position: { x: 340, y: 30 } });
  await page.getByRole('button', { name: /^昵称/ }).tap();
  await page.getByRole('textbox').fill('Satoshi');
  await button(page, '提交').tap();
  await page.getByRole('button', { name: /^昵称.*Satoshi/ }).tap();
  await page.getByRole('textbox').fill('Nakamoto');
  await button(page, '提交').tap();
  await page.getByText('昵称每1天仅允许修改1次', { exact: true }).last().waitFor();
  expect(await page.getByRole('textbox').inputValue()).toBe('Nakamoto');
  await button(page, '返回').last().tap();

  await page.getByRole('button', { name: /^头像/ }).last().tap();
  await page.getByRole('tab', { name: '自定义头像' }).tap();
  await upload(page, () => button(page, '上传头像').tap(), '从相册中选择');
  await button(page, '头像 1').last().tap();
  await settle(page);
  await button(page, '确定').tap();
  await page.getByRole('heading', { name: '修改头像' }).waitFor({ state: 'detached' });
  await button(page, '返回').last().tap();
  await expect
    .poll(() => page.locator('img[src^="blob:"], img[src*="/static/face/"]').count())
    .toBeGreaterThan(0);

  await page.getByText('Satoshi').first().waitFor();
  await button(page, '设置').tap();
  await page.getByRole('button', { name: /^语言/ }).tap();
  await dialog(page, '选择语言').getByRole('button', { name: 'English' }).tap();
  await page.getByRole('heading', { name: 'Settings' }).waitFor();
  await page.goto('/personal');
  await page.getByText('Frequently used').waitFor();
  await page.getByText('Satoshi').waitFor();
});

test('submits identity documents once, and shows the result and the new limits without a restart', async () => {
  const phone = await openPhone('/login');
  const { page, exchange } = phone;
  profileOf(exchange, accountFromOptions(exchange, {})).googleStatus = 1;
  await openPersonalCentre(phone);
  await button(page, '实名认证').tap();
  await button(page, '去认证').tap();
  await page.getByRole('combobox').first().tap();
  await page.getByRole('searchbox').fill('CN');
  await dialog(page, '选择国家/地区').getByRole('button', { name: '中国', exact: true }).tap();
  await page.getByRole('combobox').nth(1).tap();
  await button(page, '身份证').tap();
  await page.getByRole('textbox').first().fill('110101199003070000');
  await button(page, '下一步').tap();
  await page.getByText('请输入完整姓名').last().waitFor();
  // After an interruption, the form must continue where the user left it.
  await page.reload();
  await page.getByRole('textbox').nth(1).fill('张三');
  expect(await page.getByRole('textbox').first().inputValue()).toBe('110101199003070000');
  await button(page, '下一步').tap();
  await button(page, '开始认证').tap();

  const slots = ['上传身份证正面照', '上传身份证背面照', '上传手持身份证图片'];
  for (const slot of slots.toReversed()) {
    await upload(page, () => button(page, slot).tap(), '上传照片');
    await button(page, slot).locator('img').waitFor();
  }
  // Only the response is lost: the exchange receives the documents.
  phone.beginScenario('lost answers', { path: '/spot/api/user/v4/auth_realname' });
  await button(page, '提交').tap();
  await button(page, '我知道了').tap();
  await page.getByText('审核中').waitFor();

  await button(page, '返回').last().tap();
  phone.beginScenario('identity refused');
  await button(page, '实名认证').tap();
  await page.getByText('The photos are blurred').waitFor();
  await button(page, '返回').last().tap();
  phone.beginScenario('identity passed');
  await button(page, '实名认证').tap();
  await page.getByText('审核通过').waitFor();
  await page.goto('/dwWithdrawScreen');
  await page
    .getByText(/60,000/)
    .first()
    .waitFor();

  await page.goto('/userInfo');
  await button(page, '退出账号').tap();
  await button(page, '确定退出').tap();
  await page.getByText('账号退出成功').waitFor();
});
