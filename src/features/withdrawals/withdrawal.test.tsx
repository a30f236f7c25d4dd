import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { openApp } from '@/app/testing/openApp';
import { savingAddress, savingPayee } from '@/data/addressBook';
import { coinStore } from '@/data/markets/coins/coinStore';
import { type Action, sendOnce } from '@/data/sending';
import { anything } from '@/lib/read';
import { pop, push, unlockPages } from '@/navigation';
import { get, post, provideNotice } from '@/net/http';
import { holdAnswer } from '@/net/http/testing/holdAnswer';
import { openExchange } from '@/net/http/testing/openExchange';
import { virtualDevice } from '@/platform/passkeys/testing/virtualDevice';
import { secureStore } from '@/platform/secureStorage';
import { signInTo } from '@/session/testing/signInTo';
import { HELD_MS } from '@/ui-kit/LoadingOverlay/holds';
import { registerPasskey } from '@/views/security/passkeys/testing/registerPasskey';

const ADDRESS = 'TJRabPrwbZy45sbavfcjinPJC18kjpRTv8';
const CORRECTED = 'TXYZopYRdj2D9XRtbG411XZZ3kM5VkAeBf';
const COSTS = '/spot/api/cost/GetcostV3';
const ADMISSION = '/spot/api/inner_transfer/user_auth';

let exchange: Awaited<ReturnType<typeof openExchange>>;
let device: Awaited<ReturnType<typeof virtualDevice>>;

beforeEach(async () => {
  vi.spyOn(console, 'debug').mockImplementation(() => {});
  device = await virtualDevice();
  exchange = await openExchange();
  await signInTo(exchange);
  await registerPasskey(exchange);
});
afterEach(() => device.remove());

const ADDING = 13;
const EDITING = 1301;

async function codeForSaving(operationType = ADDING) {
  await post('/spot/api/v4/common/emailValidCode', { body: { operationType }, read: anything });
  const codes = await exchange.codes();
  const emailCode = codes.findLast(({ purpose }) => purpose === `${operationType}`)?.code;
  return { emailCode, validCodeType: 1 };
}

/** Saved and trusted, as the exchange has it from earlier. */
async function trustAddress() {
  const entry = { network: 'USDT', address: ADDRESS, memo: '', remark: 'Ledger', isTrusted: true };
  const saving = savingAddress(null, entry);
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
    shown: (text: string | RegExp) => expect.element(app.getByText(text).last()),
    /** Up to the question whether all is right. */
    async withdrawToTrusted(sum: string) {
      await button('地址簿').click();
      await app.getByText(/Ledger/).click();
      await amount.fill(sum);
      await button('提币').click();
    },
  };
}

test('what is more than may go without proof is proven, however quickly, and sent once', async () => {
  await trustAddress();
  await exchange.begin('quick withdrawal');
  const { button, shown, withdrawToTrusted } = await open();
  await withdrawToTrusted('600');
  await button('确认').click();
  await shown('待审核').toBeVisible();
  await shown('-599 USDT').toBeVisible();
});

test('codes that are typed hold until the address book can be asked once more', async () => {
  await trustAddress();
  await exchange.begin('authenticator');
  await exchange.begin('quick withdrawal');
  await device.knowsFinger(false);
  const { app, button, shown, withdrawToTrusted } = await open();
  await withdrawToTrusted('600');
  await button('确认').click();
  await button('其他认证方式').click();
  const sheet = app.getByRole('dialog', { name: '安全验证' });
  await sheet.getByRole('button', { name: '发送验证码' }).click();
  const sent = async () => (await exchange.codes()).findLast(({ purpose }) => purpose === '10');
  await expect.poll(sent).toBeTruthy();
  const fields = sheet.getByRole('textbox');
  await fields.first().fill((await sent())?.code ?? '');
  await fields.last().fill(await exchange.authenticatorCode());
  const path = '/spot/api/addr/address_list';
  await exchange.begin('default', { answers: [{ path, status: 502, times: 1 }] });
  const submit = sheet.getByRole('button', { name: '确认' });
  await submit.click();
  await expect.element(sheet.getByRole('alert')).toHaveTextContent('网络');
  await submit.click();
  await shown('待审核').toBeVisible();
});

test('taking a withdrawal back names the coin that was sent, as users know it', async () => {
  const { app, button, shown } = await open();
  const sent = { recordType: 'chain', orderId: '1', amount: '5', status: 0 } as const;
  void push('/dwWithdrawSuccessScreen', { ...sent, coin: 'LUNA2' });
  await shown('-5 LUNA').toBeVisible();
  await button('撤销提币申请').click();
  const question = app.getByRole('dialog').last();
  await expect.element(question).toHaveTextContent('5 LUNA');
});

test('who leaves before a proof is asked for has sent nothing, and hears why', async () => {
  await trustAddress();
  await exchange.begin('quick withdrawal');
  const { button, shown, withdrawToTrusted } = await open();
  await withdrawToTrusted('600');
  await expect.element(button('确认')).toBeEnabled();
  // Whether another try could help.
  const release = holdAnswer('check_withdraw_addr_status');
  await button('确认').click();
  await new Promise((resolve) => setTimeout(resolve, HELD_MS + 500));
  history.back();
  await expect.element(button('确认')).not.toBeInTheDocument();
  release();
  await shown('请完成安全验证').toBeVisible();
  await shown('提币 599 USDT').toBeVisible();
  await shown('10,000 / 10,000 USDT').toBeVisible();
});

test('whoever has just saved an address isn’t told that there is none', async () => {
  const { app, button, shown } = await open();
  await button('地址簿').click();
  await shown('暂无收款地址').toBeVisible();
  await button('新增').click();
  await shown('添加地址').toBeVisible();
  await app.getByText('请选择网络').last().click();
  await app.getByRole('button', { name: /^TRC20/ }).click();
  await app.getByRole('textbox', { name: '提币地址' }).last().fill(ADDRESS);
  await app.getByPlaceholder('请输入备注').fill('Ledger');
  await button('提交').click();
  await expect.element(button('提交')).not.toBeInTheDocument();
  const release = holdAnswer('address_list');
  await button('地址簿').click();
  await expect.element(button('新增')).toBeVisible();
  expect(app.getByText('暂无收款地址').query()).toBeNull();
  release();
  await shown(/Ledger/).toBeVisible();
});

test('an address that is corrected in the address book is where the money goes', async () => {
  await trustAddress();
  const { app, button, amount, shown } = await open();
  const field = app.getByRole('textbox', { name: '提币地址' });
  await button('地址簿').click();
  await app.getByText(/Ledger/).click();
  await expect.element(field).toHaveValue(ADDRESS);
  await button('地址簿').click();
  await button('更多').click();
  await app.getByRole('menuitem', { name: '编辑' }).click();
  // Chats put signs around it that nobody sees.
  await field.last().fill(`\u2066${CORRECTED}\u2069`);
  // The list with the correction comes late: until then nobody chooses the old address.
  const path = '/spot/api/addr/address_list';
  await button('保存').click();
  await exchange.begin('default', { answers: [{ path, code: '9', times: 1 }] });
  await app.getByRole('button', { name: '重新加载' }).click();
  await shown(/Ledger/).toBeVisible();
  history.back();
  await expect.element(field).toHaveValue(CORRECTED);
  await shown('地址簿中的信息已更改，请核对').toBeVisible();
  await amount.fill('20');
  await button('提币').click();
  await button('确认').click();
  await shown('待审核').toBeVisible();
  await shown(CORRECTED).toBeVisible();
});

test('an old address that only now names its coin stays chosen', async () => {
  await trustAddress();
  const path = '/spot/api/addr/address_list';
  const { data } = await post(path, { body: {}, read: anything });
  const old = JSON.parse(JSON.stringify(data).replaceAll('symbolV2', 'unsaid'));
  await exchange.begin('default', { answers: [{ path, code: '0', data: old, times: 1 }] });
  const { button, shown, withdrawToTrusted } = await open();
  await withdrawToTrusted('20');
  await button('确认').click();
  await shown('待审核').toBeVisible();
  await shown(ADDRESS).toBeVisible();
});

describe('whoever is corrected on another phone gets nothing:', () => {
  const uid = { kind: 'uid', account: '10000002', dialCode: '', remark: 'Ann' } as const;
  const email = { ...uid, kind: 'email', account: 'second@tembix.test' } as const;

  /** Answers the list as it was before. */
  async function correct(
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

  test.each(['before the tap', 'before the proof'])('an address, %s', async (when) => {
    await trustAddress();
    const { app, button, shown, withdrawToTrusted } = await open();
    await withdrawToTrusted('20');
    await expect.element(button('确认')).toBeEnabled();
    const entry = { network: 'USDT', address: CORRECTED, memo: '', remark: '', isTrusted: true };
    const path = '/spot/api/addr/address_list';
    const list = post(path, { body: {}, read: anything });
    const data = await correct(list, (id) => savingAddress(id, entry));
    const before = { path, code: '0', data, times: 1 };
    if (when === 'before the proof') await exchange.begin('default', { answers: [before] });
    await button('确认').click();
    await shown('地址簿中的信息已更改，请核对').toBeVisible();
    await button('我知道了').click();
    await expect.element(app.getByRole('textbox', { name: '提币地址' })).toHaveValue(CORRECTED);
    await shown('10,000 / 10,000 USDT').toBeVisible();
  });

  test('a user', async () => {
    const saving = savingPayee(null, { ...uid, isTrusted: true });
    await sendOnce({ ...saving, body: { ...saving.body, ...(await codeForSaving()) } });
    const { app, button, amount, shown } = await open('/dwWithdrawScreen?type=internalTransfer');
    await button('地址簿').click();
    await app.getByText(/Ann/).click();
    await amount.fill('20');
    await button('提币').click();
    await expect.element(button('确认')).toBeEnabled();
    const change = { ...email, isTrusted: true };
    const list = get('/spot/api/inner_address/list', { read: anything });
    await correct(list, (id) => savingPayee(id, change));
    await button('确认').click();
    await shown('地址簿中的信息已更改，请核对').toBeVisible();
    await button('我知道了').click();
    await expect.element(app.getByPlaceholder('请输入邮箱')).toHaveValue(email.account);
  });
});

test('a user who is corrected in the address book is who gets the money, and nobody once he is gone', async () => {
  const second = { kind: 'uid', account: '10000002', dialCode: '', remark: 'Ann' } as const;
  const saving = savingPayee(null, { ...second, isTrusted: true });
  await sendOnce({ ...saving, body: { ...saving.body, ...(await codeForSaving()) } });
  const { app, button, amount, shown } = await open('/dwWithdrawScreen?type=internalTransfer');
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
  await shown(/Ann/).toBeVisible();
  history.back();
  await expect.element(field).toHaveValue('second@tembix.test');
  await expect.element(button('提币')).toBeEnabled();
  await change('删除');
  await button('确认').click();
  await shown('暂无收款地址').toBeVisible();
  history.back();
  await expect.element(field).toHaveValue('');
  await shown('地址簿中的信息已更改，请核对').toBeVisible();
});

test('who is blocked while the address book is asked hears that, and of no other error', async () => {
  await trustAddress();
  const { button, amount, shown, withdrawToTrusted } = await open();
  await withdrawToTrusted('20');
  await expect.element(button('确认')).toBeEnabled();
  const notice = vi.fn();
  provideNotice(notice);
  const answer = { path: '/spot/api/addr/address_list', code: '40336', times: 9 };
  await exchange.begin('default', { answers: [answer] });
  await button('确认').click();
  await expect.element(button('确认')).not.toBeInTheDocument();
  expect(notice).toHaveBeenCalledOnce();
  await expect.element(amount).toHaveValue('20');
  await shown('10,000 / 10,000 USDT').toBeVisible();
});

test('who goes back before anything has left finds his amount, and can go on at once', async () => {
  await trustAddress();
  const { button, amount, withdrawToTrusted } = await open();
  await withdrawToTrusted('20');
  await expect.element(button('确认')).toBeEnabled();
  const release = holdAnswer('address_list');
  await button('确认').click();
  await new Promise((resolve) => setTimeout(resolve, HELD_MS + 500));
  history.back();
  await expect.element(button('确认')).not.toBeInTheDocument();
  release();
  await expect.element(amount).toHaveValue('20');
  await button('提币').click();
  await expect.element(button('确认')).toBeEnabled();
});

test('who has gone back by the time that it is certain reads it there, above what he has typed since', async () => {
  await trustAddress();
  const { button, amount, shown, withdrawToTrusted } = await open();
  await withdrawToTrusted('20');
  const letCome = holdAnswer('do_withdraw');
  await button('确认').click();
  await shown('正在确认：提币 19 USDT').toBeVisible();
  history.back();
  await expect.element(amount).toHaveValue('');
  await amount.fill('30');
  // The button says what it waits for.
  await button('提币').click();
  await shown(/^提币 19 USDT/).toBeVisible();
  letCome();
  await shown(/^提币 19 USDT（.+….+）：提币申请已提交/).toBeVisible();
  await expect.element(amount).toHaveValue('30');
});

test('who has gone back hears by name that it was refused, once no sheet is open', async () => {
  const answer = { path: '/spot/api/finance/do_withdraw_v3', code: '9', msg: '验证码错误' };
  await exchange.begin('default', { answers: [{ ...answer, times: 9 }] });
  const { app, button, amount, shown } = await open('/dwWithdrawScreen?coin=USDT');
  await app.getByRole('textbox', { name: '提币地址' }).fill(ADDRESS);
  await app.getByText('请选择网络').first().click();
  await app.getByRole('button', { name: /^TRC20/ }).click();
  await amount.fill('20');
  await button('提币').click();
  const letCome = holdAnswer('do_withdraw');
  await button('确认').click();
  await shown('正在确认：提币 19 USDT').toBeVisible();
  history.back();
  await expect.element(amount).toHaveValue('');
  await button('地址簿').click();
  await shown('暂无收款地址').toBeVisible();
  letCome();
  await new Promise((resolve) => setTimeout(resolve, 1000));
  expect(app.getByText('验证码错误').query()).toBeNull();
  // If the app ended now, it would tell him the next time.
  const kept = secureStore()
    .keys()
    .map((name) => secureStore().get(name));
  expect(kept.join()).toMatch(/"isOpen":true.*"refused"/);
  history.back();
  await expect.element(app.getByRole('dialog', { name: '提币 19 USDT' })).toBeVisible();
  await shown('验证码错误').toBeVisible();
});

describe('what has left can’t be confirmed once more', () => {
  async function sendBeneath(cover: '/settings' | '/securityAppLockVerify') {
    await trustAddress();
    const form = await open();
    await form.withdrawToTrusted('20');
    const letCome = holdAnswer('do_withdraw');
    await form.button('确认').click();
    await form.shown('正在确认：提币 19 USDT').toBeVisible();
    void push(cover);
    letCome();
    return form;
  }

  test('by who comes back from another page', async () => {
    const { amount, shown } = await sendBeneath('/settings');
    await shown(/^提币 19 USDT（.+….+）：提币申请已提交/).toBeVisible();
    pop();
    await expect.element(amount).toBeVisible();
    await expect.element(amount).toHaveValue('');
  });

  test('by who unlocks the app', async () => {
    const { shown } = await sendBeneath('/securityAppLockVerify');
    await shown('待审核').toBeInTheDocument();
    unlockPages();
    await shown('待审核').toBeVisible();
  });
});

test('saved addresses are listed also while nobody can tell the networks', async () => {
  await trustAddress();
  coinStore.setState({ networks: {} });
  const answers = [{ path: '/spot/api/common/public_info_v7', code: '500', times: 99 }];
  await exchange.begin('default', { answers });
  const { button, shown } = await open();
  await button('地址簿').click();
  await shown(/Ledger/).toBeVisible();
});

test('a changed fee leads back to the form, which shows it; a frozen account leaves that too', async () => {
  const data = { defaultFee: '0.5', withdraw_min: '10', withdraw_max: '50000' };
  await exchange.begin('default', { answers: [{ path: COSTS, code: '0', data, times: 99 }] });
  const { app, button, amount, shown } = await open();
  await app.getByRole('textbox', { name: '提币地址' }).fill(ADDRESS);
  await app.getByText('请选择网络').click();
  await app.getByRole('button', { name: /^TRC20/ }).click();
  await amount.fill('100');
  await shown('99.5 USDT').toBeVisible();
  await button('提币').click();
  await exchange.begin('default');
  await button('确认').click();
  await shown('手续费已变更，请重新确认').toBeVisible();
  await button('我知道了').click();
  await shown('99 USDT').toBeVisible();

  await button('提币').click();
  await exchange.begin('withdrawals paused', { proof: 'email' });
  await button('确认').click();
  await shown(/您的邮箱已变更/).toBeVisible();
  await button('返回').click();
  await expect.element(amount).not.toBeInTheDocument();
});

test('a network that closes stays chosen and named, and nothing leaves by it or by another one', async () => {
  const { app, button, amount, shown } = await open('/dwWithdrawScreen?coin=USDT');
  await app.getByRole('textbox', { name: '提币地址' }).fill(ADDRESS);
  const network = app.getByRole('combobox', { name: '转账网络' });
  await network.click();
  await app.getByRole('button', { name: /^TRC20/ }).click();
  await amount.fill('10');
  await shown('至少输入 11 USDT（含手续费）').toBeVisible();
  await amount.fill('11');
  await expect.element(button('提币')).toBeEnabled();
  await exchange.begin('paused network', { way: 'withdraw', coin: 'USDT', network: 'TRC20' });
  await button('提币').click();
  await shown('暂不支持提币').toBeVisible();
  await expect.element(button('确认')).toBeDisabled();
  history.back();
  await expect.element(network).toHaveTextContent('TRC20');
  await shown('暂不支持提币').toBeVisible();
  await expect.element(amount).toHaveValue('');
});

test('only a plain yes says that an account is not frozen', async () => {
  const path = '/spot/api/finance/check_user_withdraw_locked';
  await exchange.begin('default', { answers: [{ path, code: '200', times: 99 }] });
  const { shown } = await open();
  await shown(/状态: 加载错误/).toBeVisible();
});

test('"all" says what is missing, and is what may leave at the moment', async () => {
  const { app, button, amount } = await open('/dwWithdrawScreen?coin=USDT');
  await button('全部').click();
  await expect.element(app.getByRole('status').getByText('请选择网络')).toBeVisible();
  await app.getByText('请选择网络').first().click();
  await app.getByRole('button', { name: /^TRC20/ }).click();
  await button('全部').click();
  await expect.element(amount).toHaveValue('10000');
});

test('whoever may not be paid now is refused before the confirmation', async () => {
  const { app, button, amount, shown } = await open('/dwWithdrawScreen?type=internalTransfer');
  await app.getByPlaceholder('请输入UID').fill('10000002');
  await amount.fill('20');
  await shown('Second').toBeVisible();
  const refusal = { path: ADMISSION, code: '34012', msg: '对方暂不能收款' };
  await exchange.begin('default', { answers: [refusal] });
  await button('提币').click();
  await shown('对方暂不能收款').toBeVisible();
  await button('提币').click();
  await shown('确认订单').toBeVisible();
});

test('an e-mail address that somebody else has by now is not paid', async () => {
  const known = { id: 1, account: 'second@tembix.test', accountType: 'email', accountUid: 77 };
  const answer = { path: '/spot/api/inner_address/list', code: '0', data: { records: [known] } };
  await exchange.begin('default', { answers: [answer] });
  const { app, button, amount, shown } = await open('/dwWithdrawScreen?type=internalTransfer');
  await button('地址簿').click();
  await app.getByText(/second@tembix.test/).click();
  await amount.fill('20');
  await shown(/收款人的信息已变更/).toBeVisible();
  await expect.element(button('提币')).toBeDisabled();
});

test('whoever can’t be told what it costs reads why', async () => {
  const answers = [{ path: COSTS, code: '9', msg: 'Closed on Sundays', times: 99 }];
  await exchange.begin('default', { answers });
  const { amount, shown } = await open('/dwWithdrawScreen?type=internalTransfer');
  await amount.fill('20');
  await shown('Closed on Sundays').toBeVisible();
});
