import { expect, test, vi } from 'vitest';
import { openApp } from '@/app/testing/openApp';
import { openExchange } from '@/net/http/testing/openExchange';
import { signInTo } from '@/session/testing/signInTo';

async function openForm() {
  vi.spyOn(console, 'debug').mockImplementation(() => {});
  await signInTo(await openExchange());
  return openApp('/redpackCreateScreen');
}

test('a large equal packet asks for the sum that is taken', async () => {
  const app = await openForm();
  await app.getByText('普通红包', { exact: true }).click();
  await app.getByRole('textbox', { name: '发放数量' }).fill('1000');
  await app.getByRole('textbox', { name: '红包个数' }).fill('3');
  await app.getByRole('button', { name: '确认创建' }).click();
  await expect.element(app.getByRole('dialog').getByText(/^999\.9+ USDT$/)).toBeVisible();
});

test('another coin clears the amount of a red packet for good', async () => {
  const app = await openForm();
  const amount = app.getByRole('textbox', { name: '发放数量' });
  const coin = app.getByRole('combobox', { name: '可用币种' });
  const choose = async (name: RegExp) => {
    await coin.click();
    await app.getByRole('dialog').getByRole('button', { name }).first().click();
  };
  await expect.element(coin).toHaveTextContent('USDT');
  await amount.fill('20');
  await choose(/^BTC/);
  await expect.element(amount).toHaveValue('');
  await choose(/^USDT/);
  await expect.element(amount).toHaveValue('');
});
