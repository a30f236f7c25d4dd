/*
 * Tests the creation of a red packet in the running app against a test exchange: the amount to
 * confirm, the reset when the coin changes, and the report when the user leaves early. Each test
 * opens an exchange, signs in to it and only then opens the create screen. The last test builds
 * its own setup, because it needs the exchange at hand to switch scenarios and to read the codes
 * that were sent.
 */
import { expect, test, vi } from 'vitest';
import { openApp } from '@/app/testing/openApp';
import { openExchange } from '@/net/http/testing/openExchange';
import { signInTo } from '@/session/testing/signInTo';
import { requestCode } from '@/views/security/verification/codes/sendCode';

/** Number that the exchange gives to codes for creating a packet. */
const CODE_PURPOSE = '17';

async function openForm() {
  vi.spyOn(console, 'debug').mockImplementation(() => {});
  await signInTo(await openExchange());
  return openApp('/redpackCreateScreen');
}

// The shares are equal, so 1000 divided by 3 is cut to 333.33… and three shares deduct 999.99…,
// not 1000. The pattern accepts any number of nines, so the test doesn't depend on the coin's
// number of decimals.
test('asks to confirm the amount that is deducted, not the typed one, for a large packet with equal shares', async () => {
  const app = await openForm();
  await app.getByText('普通红包', { exact: true }).click();
  await app.getByRole('textbox', { name: '发放数量' }).fill('1000');
  await app.getByRole('textbox', { name: '红包个数' }).fill('3');
  await app.getByRole('button', { name: '确认创建' }).click();
  await expect.element(app.getByRole('dialog').getByText(/^999\.9+ USDT$/)).toBeVisible();
});

test("clears the amount when another coin is selected, and doesn't restore it", async () => {
  const app = await openForm();
  const amount = app.getByRole('textbox', { name: '发放数量' });
  const coin = app.getByRole('combobox', { name: '可用币种' });
  const choose = async (name: RegExp) => {
    await coin.click();
    await app.getByRole('dialog').getByRole('button', { name }).first().click();
  };
  // Waits for the preselected coin, as an amount typed before that might be cleared for another
  // reason than the one tested.
  await expect.element(coin).toHaveTextContent('USDT');
  await amount.fill('20');
  await choose(/^BTC/);
  await expect.element(amount).toHaveValue('');
  await choose(/^USDT/);
  await expect.element(amount).toHaveValue('');
});

test('reports a created packet even if the user leaves while its record is being loaded', async () => {
  for (const method of ['debug', 'warn'] as const) vi.spyOn(console, method).mockReturnValue();
  const exchange = await openExchange();
  await exchange.beginScenario('authenticator');
  await signInTo(exchange);
  const app = await openApp('/redpackCreateScreen');
  const button = (name: string) => app.getByRole('button', { name, exact: true }).last();
  await app.getByRole('textbox', { name: '发放数量' }).fill('10');
  await app.getByRole('textbox', { name: '红包个数' }).fill('2');
  await exchange.beginScenario('lost answers', { path: '/spot/api/red_packet/create' });
  // Keeps the real function before the spy replaces it; calling `window.fetch` inside the mock
  // would call the mock again.
  const { fetch } = window;
  let recordResponses = 0;
  let release = () => {};
  // The promise runs its callback at once, so `release` is already the real resolver when the next
  // statement runs.
  const released = new Promise<void>((resolve) => {
    release = resolve;
  });
  vi.spyOn(window, 'fetch').mockImplementation(async (input, init) => {
    const response = await fetch(input, init);
    // The first of these requests finds the packet, the second one reads its passphrase. Hold the
    // second one back.
    const isRecordsRequest = String(input).endsWith('red_packet/records');
    // The counter comes last in the condition, so only responses that contain a sent record are
    // counted. The first makes it 1 and passes, the second makes it 2 and waits. The text is read
    // from a clone because a body can be read only once and the app still needs it.
    if (
      isRecordsRequest &&
      /"sendRecords":\[{/.test(await response.clone().text()) &&
      ++recordResponses > 1
    )
      await released;
    return response;
  });
  await button('确认创建').click();
  await button('其他认证方式').click();
  await requestCode({ type: 'email', account: 'demo@tembix.test', operationType: CODE_PURPOSE });
  const sheet = app.getByRole('dialog', { name: '安全验证' });
  // Takes the latest code for this purpose, in case more than one was sent.
  const code =
    (await exchange.sentCodes()).findLast(({ purpose }) => purpose === CODE_PURPOSE)?.code ?? '';
  await sheet.getByRole('textbox').first().fill(code);
  await sheet
    .getByRole('textbox')
    .last()
    .fill(await exchange.authenticatorCode());
  await sheet.getByRole('button', { name: '确认', exact: true }).click();
  // The order matters: the second response must be held back before the user leaves, and released
  // only afterwards. Otherwise the record could arrive while the page is still open, and the test
  // would prove nothing.
  await expect.poll(() => recordResponses).toBe(2);
  await app.getByRole('dialog', { name: '加载中' }).getByRole('button', { name: '返回' }).click();
  release();
  await expect.element(app.getByText(/USDT红包已创建/).last()).toBeVisible();
});
