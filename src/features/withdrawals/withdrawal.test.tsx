import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { openApp } from '@/app/testing/openApp';
import { saveAddressAction, savePayeeAction } from '@/data/addressBook';
import { coinStore } from '@/data/markets/coins/coinStore';
import { type Action, sendOnce } from '@/data/sending';
import { anything } from '@/lib/read';
import { closeLockScreen, pop, push } from '@/navigation';
import { get, post, provideToast } from '@/net/http';
import { holdResponse } from '@/net/http/testing/holdResponse';
import { openExchange } from '@/net/http/testing/openExchange';
import { installVirtualAuthenticator } from '@/platform/passkeys/testing/installVirtualAuthenticator';
import { secureStore } from '@/platform/secureStorage';
import { signInTo } from '@/session/testing/signInTo';
import { LATE_AFTER_MS } from '@/ui-kit/LoadingOverlay/pageBlocks';
import { registerPasskey } from '@/views/security/passkeys/testing/registerPasskey';

const ADDRESS = 'TJRabPrwbZy45sbavfcjinPJC18kjpRTv8';
const CORRECTED_ADDRESS = 'TXYZopYRdj2D9XRtbG411XZZ3kM5VkAeBf';
const COSTS = '/spot/api/cost/GetcostV3';
const PAYMENT_CHECK = '/spot/api/inner_transfer/user_auth';

let exchange: Awaited<ReturnType<typeof openExchange>>;
let device: Awaited<ReturnType<typeof installVirtualAuthenticator>>;

beforeEach(async () => {
  vi.spyOn(console, 'debug').mockImplementation(() => {});
  device = await installVirtualAuthenticator();
  exchange = await openExchange();
  await signInTo(exchange);
  await registerPasskey(exchange);
});
afterEach(() => device.remove());

/** Operations on the address book that need a verification code, as numbered by the exchange. */
const ADDING = 13;
const EDITING = 1301;

async function codeForSaving(operationType = ADDING) {
  await post('/spot/api/v4/common/emailValidCode', { body: { operationType }, read: anything });
  const codes = await exchange.sentCodes();
  const emailCode = codes.findLast(({ purpose }) => purpose === `${operationType}`)?.code;
  return { emailCode, validCodeType: 1 };
}

async function trustAddress() {
  const entry = { network: 'USDT', address: ADDRESS, memo: '', remark: 'Ledger', isTrusted: true };
  const saving = saveAddressAction(null, entry);
  await sendOnce({ ...saving, body: { ...saving.body, ...(await codeForSaving()) } });
}

async function open(path = '/dwWithdrawScreen') {
  const app = await openApp(path);
  const button = (name: string) => app.getByRole('button', { name, exact: true });
  const amount = app.getByRole('textbox', { name: '提币数量' });
  return {
    app,
    button,
    amount,
    expectText: (text: string | RegExp) => expect.element(app.getByText(text).last()),
    /** Fills in the form with the trusted address, and opens the confirmation page. */
    async withdrawToTrusted(sum: string) {
      await button('地址簿').click();
      await app.getByText(/Ledger/).click();
      await amount.fill(sum);
      await button('提币').click();
    },
  };
}

test('asks for verification above the limit for trusted addresses, and sends the withdrawal once even if the user verifies immediately', async () => {
  await trustAddress();
  await exchange.beginScenario('quick withdrawal');
  const { button, expectText, withdrawToTrusted } = await open();
  await withdrawToTrusted('600');
  await button('确认').click();
  await expectText('待审核').toBeVisible();
  await expectText('-599 USDT').toBeVisible();
});

test("accepts the same verification codes again if the address book couldn't be checked", async () => {
  await trustAddress();
  await exchange.beginScenario('authenticator');
  await exchange.beginScenario('quick withdrawal');
  await device.setFingerKnown(false);
  const { app, button, expectText, withdrawToTrusted } = await open();
  await withdrawToTrusted('600');
  await button('确认').click();
  await button('其他认证方式').click();
  const sheet = app.getByRole('dialog', { name: '安全验证' });
  await sheet.getByRole('button', { name: '发送验证码' }).click();
  const findLastCode = async () =>
    (await exchange.sentCodes()).findLast(({ purpose }) => purpose === '10');
  await expect.poll(findLastCode).toBeTruthy();
  const fields = sheet.getByRole('textbox');
  await fields.first().fill((await findLastCode())?.code ?? '');
  await fields.last().fill(await exchange.authenticatorCode());
  const path = '/spot/api/addr/address_list';
  await exchange.beginScenario('default', { responses: [{ path, status: 502, times: 1 }] });
  const submit = sheet.getByRole('button', { name: '确认' });
  await submit.click();
  await expect.element(sheet.getByRole('alert')).toHaveTextContent('网络');
  await submit.click();
  await expectText('待审核').toBeVisible();
});

test('names the coin by its display name when the user cancels a withdrawal', async () => {
  const { app, button, expectText } = await open();
  const withdrawal = { recordType: 'chain', orderId: '1', amount: '5', status: 0 } as const;
  void push('/dwWithdrawSuccessScreen', { ...withdrawal, coin: 'LUNA2' });
  await expectText('-5 LUNA').toBeVisible();
  await button('撤销提币申请').click();
  const question = app.getByRole('dialog').last();
  await expect.element(question).toHaveTextContent('5 LUNA');
});

test('sends nothing if the user leaves before being asked to verify, and shows why', async () => {
  await trustAddress();
  await exchange.beginScenario('quick withdrawal');
  const { button, expectText, withdrawToTrusted } = await open();
  await withdrawToTrusted('600');
  await expect.element(button('确认')).toBeEnabled();
  // This request decides whether the user is asked to verify and the withdrawal is sent again.
  const release = holdResponse('check_withdraw_addr_status');
  await button('确认').click();
  await new Promise((resolve) => setTimeout(resolve, LATE_AFTER_MS + 500));
  history.back();
  await expect.element(button('确认')).not.toBeInTheDocument();
  release();
  await expectText('请完成安全验证').toBeVisible();
  await expectText('提币 599 USDT').toBeVisible();
  await expectText('10,000 / 10,000 USDT').toBeVisible();
});

test('does not show "no addresses" while a newly saved address is loading', async () => {
  const { app, button, expectText } = await open();
  await button('地址簿').click();
  await expectText('暂无收款地址').toBeVisible();
  await button('新增').click();
  await expectText('添加地址').toBeVisible();
  await app.getByText('请选择网络').last().click();
  await app.getByRole('button', { name: /^TRC20/ }).click();
  await app.getByRole('textbox', { name: '提币地址' }).last().fill(ADDRESS);
  await app.getByPlaceholder('请输入备注').fill('Ledger');
  await button('提交').click();
  await expect.element(button('提交')).not.toBeInTheDocument();
  const release = holdResponse('address_list');
  await button('地址簿').click();
  await expect.element(button('新增')).toBeVisible();
  expect(app.getByText('暂无收款地址').query()).toBeNull();
  release();
  await expectText(/Ledger/).toBeVisible();
});

test('sends to the new address if the selected address book entry was edited', async () => {
  await trustAddress();
  const { app, button, amount, expectText } = await open();
  const field = app.getByRole('textbox', { name: '提币地址' });
  await button('地址簿').click();
  await app.getByText(/Ledger/).click();
  await expect.element(field).toHaveValue(ADDRESS);
  await button('地址簿').click();
  await button('更多').click();
  await app.getByRole('menuitem', { name: '编辑' }).click();
  // Chat apps put invisible characters around copied text.
  await field.last().fill(`\u2066${CORRECTED_ADDRESS}\u2069`);
  // The changed list fails to load at first. Until it is loaded, the old address can't be selected.
  const path = '/spot/api/addr/address_list';
  await button('保存').click();
  await exchange.beginScenario('default', { responses: [{ path, code: '9', times: 1 }] });
  await app.getByRole('button', { name: '重新加载' }).click();
  await expectText(/Ledger/).toBeVisible();
  history.back();
  await expect.element(field).toHaveValue(CORRECTED_ADDRESS);
  await expectText('地址簿中的信息已更改，请核对').toBeVisible();
  await amount.fill('20');
  await button('提币').click();
  await button('确认').click();
  await expectText('待审核').toBeVisible();
  await expectText(CORRECTED_ADDRESS).toBeVisible();
});

test('keeps an old address selected when its address book entry gets a coin', async () => {
  await trustAddress();
  const path = '/spot/api/addr/address_list';
  const { data } = await post(path, { body: {}, read: anything });
  // Old entries don't name their coin, so rename the field that contains it.
  const old = JSON.parse(JSON.stringify(data).replaceAll('symbolV2', 'removed'));
  await exchange.beginScenario('default', {
    responses: [{ path, code: '0', data: old, times: 1 }],
  });
  const { button, expectText, withdrawToTrusted } = await open();
  await withdrawToTrusted('20');
  await button('确认').click();
  await expectText('待审核').toBeVisible();
  await expectText(ADDRESS).toBeVisible();
});

describe('sends nothing if the address book entry was edited on another phone:', () => {
  const payeeByUid = { kind: 'uid', account: '10000002', dialCode: '', remark: 'Ann' } as const;
  const payeeByEmail = { ...payeeByUid, kind: 'email', account: 'second@tembix.test' } as const;

  /** Edits the first entry of a list. Returns the list as it was before. */
  async function editEntry(
    list: Promise<{ readonly data: unknown }>,
    saving: (id: string) => Action<unknown>,
  ) {
    const { data } = await list;
    const [, id = ''] = /"id":"?(\w+)/.exec(JSON.stringify(data)) ?? [];
    const action = saving(id);
    const body = { ...action.body, ...(await codeForSaving(EDITING)) };
    expect(await sendOnce({ ...action, body })).toMatchObject({ kind: 'placed' });
    return data;
  }

  test.each(['on confirmation', 'before verification'])('address, noticed %s', async (when) => {
    await trustAddress();
    const { app, button, expectText, withdrawToTrusted } = await open();
    await withdrawToTrusted('20');
    await expect.element(button('确认')).toBeEnabled();
    const entry = {
      network: 'USDT',
      address: CORRECTED_ADDRESS,
      memo: '',
      remark: '',
      isTrusted: true,
    };
    const path = '/spot/api/addr/address_list';
    const list = post(path, { body: {}, read: anything });
    const data = await editEntry(list, (id) => saveAddressAction(id, entry));
    const before = { path, code: '0', data, times: 1 };
    if (when === 'before verification')
      await exchange.beginScenario('default', { responses: [before] });
    await button('确认').click();
    await expectText('地址簿中的信息已更改，请核对').toBeVisible();
    await button('我知道了').click();
    await expect
      .element(app.getByRole('textbox', { name: '提币地址' }))
      .toHaveValue(CORRECTED_ADDRESS);
    await expectText('10,000 / 10,000 USDT').toBeVisible();
  });

  test('payee', async () => {
    const saving = savePayeeAction(null, { ...payeeByUid, isTrusted: true });
    await sendOnce({ ...saving, body: { ...saving.body, ...(await codeForSaving()) } });
    const { app, button, amount, expectText } = await open(
      '/dwWithdrawScreen?type=internalTransfer',
    );
    await button('地址簿').click();
    await app.getByText(/Ann/).click();
    await amount.fill('20');
    await button('提币').click();
    await expect.element(button('确认')).toBeEnabled();
    const change = { ...payeeByEmail, isTrusted: true };
    const list = get('/spot/api/inner_address/list', { read: anything });
    await editEntry(list, (id) => savePayeeAction(id, change));
    await button('确认').click();
    await expectText('地址簿中的信息已更改，请核对').toBeVisible();
    await button('我知道了').click();
    await expect.element(app.getByPlaceholder('请输入邮箱')).toHaveValue(payeeByEmail.account);
  });
});

test('follows changes to the selected payee in the address book, and clears the field when the payee is deleted there', async () => {
  const payeeByUid = { kind: 'uid', account: '10000002', dialCode: '', remark: 'Ann' } as const;
  const saving = savePayeeAction(null, { ...payeeByUid, isTrusted: true });
  await sendOnce({ ...saving, body: { ...saving.body, ...(await codeForSaving()) } });
  const { app, button, amount, expectText } = await open('/dwWithdrawScreen?type=internalTransfer');
  const change = async (how: string) => {
    await button('地址簿').click();
    await button('更多').click();
    await app.getByRole('menuitem', { name: how }).click();
  };
  await button('地址簿').click();
  await app.getByText(/Ann/).click();
  await amount.fill('20');
  await expect.element(button('提币')).toBeEnabled();
  await change('编辑');
  await button('邮箱').last().click();
  const field = app.getByPlaceholder('请输入邮箱');
  await field.fill('second@tembix.test');
  await button('确认').click();
  await expectText(/Ann/).toBeVisible();
  history.back();
  await expect.element(field).toHaveValue('second@tembix.test');
  await expect.element(button('提币')).toBeEnabled();
  await change('删除');
  await button('确认').click();
  await expectText('暂无收款地址').toBeVisible();
  history.back();
  await expect.element(field).toHaveValue('');
  await expectText('地址簿中的信息已更改，请核对').toBeVisible();
});

test("tells a blocked user only that they are blocked, and not that the address book couldn't be checked", async () => {
  await trustAddress();
  const { button, amount, expectText, withdrawToTrusted } = await open();
  await withdrawToTrusted('20');
  await expect.element(button('确认')).toBeEnabled();
  const notice = vi.fn();
  provideToast(notice);
  const response = { path: '/spot/api/addr/address_list', code: '40336', times: 9 };
  await exchange.beginScenario('default', { responses: [response] });
  await button('确认').click();
  await expect.element(button('确认')).not.toBeInTheDocument();
  expect(notice).toHaveBeenCalledOnce();
  await expect.element(amount).toHaveValue('20');
  await expectText('10,000 / 10,000 USDT').toBeVisible();
});

test('keeps the amount if the user goes back before anything was sent, and lets them continue immediately', async () => {
  await trustAddress();
  const { button, amount, withdrawToTrusted } = await open();
  await withdrawToTrusted('20');
  await expect.element(button('确认')).toBeEnabled();
  const release = holdResponse('address_list');
  await button('确认').click();
  await new Promise((resolve) => setTimeout(resolve, LATE_AFTER_MS + 500));
  history.back();
  await expect.element(button('确认')).not.toBeInTheDocument();
  release();
  await expect.element(amount).toHaveValue('20');
  await button('提币').click();
  await expect.element(button('确认')).toBeEnabled();
});

test('shows the result on the form if the user has gone back, and keeps the amount typed since then', async () => {
  await trustAddress();
  const { button, amount, expectText, withdrawToTrusted } = await open();
  await withdrawToTrusted('20');
  const release = holdResponse('do_withdraw');
  await button('确认').click();
  await expectText('正在确认：提币 19 USDT').toBeVisible();
  history.back();
  await expect.element(amount).toHaveValue('');
  await amount.fill('30');
  // A tap on the button shows which withdrawal it has to wait for.
  await button('提币').click();
  await expectText(/^提币 19 USDT/).toBeVisible();
  release();
  await expectText(/^提币 19 USDT（.+….+）：提币申请已提交/).toBeVisible();
  await expect.element(amount).toHaveValue('30');
});

test('reports a refusal with the name of the withdrawal if the user has gone back, and only once no sheet is open', async () => {
  const response = { path: '/spot/api/finance/do_withdraw_v3', code: '9', msg: '验证码错误' };
  await exchange.beginScenario('default', { responses: [{ ...response, times: 9 }] });
  const { app, button, amount, expectText } = await open('/dwWithdrawScreen?coin=USDT');
  await app.getByRole('textbox', { name: '提币地址' }).fill(ADDRESS);
  await app.getByText('请选择网络').first().click();
  await app.getByRole('button', { name: /^TRC20/ }).click();
  await amount.fill('20');
  await button('提币').click();
  const release = holdResponse('do_withdraw');
  await button('确认').click();
  await expectText('正在确认：提币 19 USDT').toBeVisible();
  history.back();
  await expect.element(amount).toHaveValue('');
  await button('地址簿').click();
  await expectText('暂无收款地址').toBeVisible();
  release();
  await new Promise((resolve) => setTimeout(resolve, 1000));
  expect(app.getByText('验证码错误').query()).toBeNull();
  // If the app were closed now, it would show the refusal at the next start.
  const storedValues = secureStore()
    .keys()
    .map((name) => secureStore().get(name));
  expect(storedValues.join()).toMatch(/"isOpen":true.*"refused"/);
  history.back();
  await expect.element(app.getByRole('dialog', { name: '提币 19 USDT' })).toBeVisible();
  await expectText('验证码错误').toBeVisible();
});

describe('does not offer a sent withdrawal for confirmation again', () => {
  async function sendBeneath(cover: '/settings' | '/securityAppLockVerify') {
    await trustAddress();
    const form = await open();
    await form.withdrawToTrusted('20');
    const release = holdResponse('do_withdraw');
    await form.button('确认').click();
    await form.expectText('正在确认：提币 19 USDT').toBeVisible();
    void push(cover);
    release();
    return form;
  }

  test('after the user comes back from another page', async () => {
    const { amount, expectText } = await sendBeneath('/settings');
    await expectText(/^提币 19 USDT（.+….+）：提币申请已提交/).toBeVisible();
    pop();
    await expect.element(amount).toBeVisible();
    await expect.element(amount).toHaveValue('');
  });

  test('after the user unlocks the app', async () => {
    const { expectText } = await sendBeneath('/securityAppLockVerify');
    await expectText('待审核').toBeInTheDocument();
    closeLockScreen();
    await expectText('待审核').toBeVisible();
  });
});

test("lists saved addresses even if the networks can't be loaded", async () => {
  await trustAddress();
  coinStore.setState({ networks: {} });
  const responses = [{ path: '/spot/api/common/public_info_v7', code: '500', times: 99 }];
  await exchange.beginScenario('default', { responses });
  const { button, expectText } = await open();
  await button('地址簿').click();
  await expectText(/Ledger/).toBeVisible();
});

test('returns to the form if the fee has changed, and closes the form if withdrawals are locked', async () => {
  const data = { defaultFee: '0.5', withdraw_min: '10', withdraw_max: '50000' };
  await exchange.beginScenario('default', {
    responses: [{ path: COSTS, code: '0', data, times: 99 }],
  });
  const { app, button, amount, expectText } = await open();
  await app.getByRole('textbox', { name: '提币地址' }).fill(ADDRESS);
  await app.getByText('请选择网络').click();
  await app.getByRole('button', { name: /^TRC20/ }).click();
  await amount.fill('100');
  await expectText('99.5 USDT').toBeVisible();
  await button('提币').click();
  await exchange.beginScenario('default');
  await button('确认').click();
  await expectText('手续费已变更，请重新确认').toBeVisible();
  await button('我知道了').click();
  await expectText('99 USDT').toBeVisible();

  await button('提币').click();
  await exchange.beginScenario('withdrawals paused', { proof: 'email' });
  await button('确认').click();
  await expectText(/您的邮箱已变更/).toBeVisible();
  await button('返回').click();
  await expect.element(amount).not.toBeInTheDocument();
});

test('keeps a network selected when it is paused, and sends nothing on it or on another one', async () => {
  const { app, button, amount, expectText } = await open('/dwWithdrawScreen?coin=USDT');
  await app.getByRole('textbox', { name: '提币地址' }).fill(ADDRESS);
  const network = app.getByRole('combobox', { name: '转账网络' });
  await network.click();
  await app.getByRole('button', { name: /^TRC20/ }).click();
  await amount.fill('10');
  await expectText('至少输入 11 USDT（含手续费）').toBeVisible();
  await amount.fill('11');
  await expect.element(button('提币')).toBeEnabled();
  await exchange.beginScenario('paused network', {
    direction: 'withdraw',
    coin: 'USDT',
    network: 'TRC20',
  });
  await button('提币').click();
  await expectText('暂不支持提币').toBeVisible();
  await expect.element(button('确认')).toBeDisabled();
  history.back();
  await expect.element(network).toHaveTextContent('TRC20');
  await expectText('暂不支持提币').toBeVisible();
  await expect.element(amount).toHaveValue('');
});

test('treats withdrawals as unlocked only if the exchange returns code 0', async () => {
  const path = '/spot/api/finance/check_user_withdraw_locked';
  await exchange.beginScenario('default', { responses: [{ path, code: '200', times: 99 }] });
  const { expectText } = await open();
  await expectText(/状态: 加载错误/).toBeVisible();
});

test('asks for the network when the user taps "all", and then fills in the maximum', async () => {
  const { app, button, amount } = await open('/dwWithdrawScreen?coin=USDT');
  await button('全部').click();
  await expect.element(app.getByRole('status').getByText('请选择网络')).toBeVisible();
  await app.getByText('请选择网络').first().click();
  await app.getByRole('button', { name: /^TRC20/ }).click();
  await button('全部').click();
  await expect.element(amount).toHaveValue('10000');
});

test("refuses a payee who can't be paid at the moment, before the confirmation page", async () => {
  const { app, button, amount, expectText } = await open('/dwWithdrawScreen?type=internalTransfer');
  await app.getByPlaceholder('请输入UID').fill('10000002');
  await amount.fill('20');
  await expectText('Second').toBeVisible();
  const refusal = { path: PAYMENT_CHECK, code: '34012', msg: '对方暂不能收款' };
  await exchange.beginScenario('default', { responses: [refusal] });
  await button('提币').click();
  await expectText('对方暂不能收款').toBeVisible();
  await button('提币').click();
  await expectText('确认订单').toBeVisible();
});

test('does not pay an email address that belongs to another user by now', async () => {
  const payee = { id: 1, account: 'second@tembix.test', accountType: 'email', accountUid: 77 };
  const response = { path: '/spot/api/inner_address/list', code: '0', data: { records: [payee] } };
  await exchange.beginScenario('default', { responses: [response] });
  const { app, button, amount, expectText } = await open('/dwWithdrawScreen?type=internalTransfer');
  await button('地址簿').click();
  await app.getByText(/second@tembix.test/).click();
  await amount.fill('20');
  await expectText(/收款人的信息已变更/).toBeVisible();
  await expect.element(button('提币')).toBeDisabled();
});

test("shows the exchange's reason if the fee can't be loaded", async () => {
  const responses = [{ path: COSTS, code: '9', msg: 'Closed on Sundays', times: 99 }];
  await exchange.beginScenario('default', { responses });
  const { amount, expectText } = await open('/dwWithdrawScreen?type=internalTransfer');
  await amount.fill('20');
  await expectText('Closed on Sundays').toBeVisible();
});
