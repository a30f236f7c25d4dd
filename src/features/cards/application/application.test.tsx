import { beforeEach, expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { openApp } from '@/app/testing/openApp';
import { CARD_API, fetchUserCards } from '@/data/cards';
import { latestBirthday } from '@/lib/cards';
import { dayForExchange } from '@/lib/dates';
import { anything, list, record, text } from '@/lib/read';
import { pop, push } from '@/navigation';
import { get, post } from '@/net/http';
import { openExchange } from '@/net/http/testing/openExchange';
import { signInTo } from '@/session/testing/signInTo';
import { requestCode } from '@/views/security/verification/codes/sendCode';
import { keptHolder } from './holder/keptHolder';
import { firstFields } from './holderForm';
import { fetchCardType } from './queries';

const HOLDER = {
  cardTypeId: 101,
  firstName: 'Erika',
  lastName: 'Mustermann',
  birthday: '1990-05-20',
  areaCode: '+49',
  mobile: '1701234567',
  email: 'erika@tembix.test',
  country: 'DE',
  town: 'DE1',
  address: 'Hauptstr 1',
  postCode: '10115',
};

const NOT_MADE_YET = {
  holderId: '-1',
  status: null,
  countryName: '',
  townName: '',
  merchantOrderNo: '',
  createHolderOrderNo: '',
};

let exchange: Awaited<ReturnType<typeof openExchange>>;
const logged = vi.fn();

beforeEach(async () => {
  for (const kind of ['debug', 'info', 'warn', 'error'] as const) {
    vi.spyOn(console, kind).mockImplementation(logged);
  }
  exchange = await openExchange();
  await exchange.begin('identity passed');
  await exchange.begin('authenticator');
  await signInTo(exchange);
  // Nobody needs to be led around any more.
  await post(`${CARD_API}/user/getVisitRecord`, { body: {}, read: anything });
});

const save = (body: object) => post(`${CARD_API}/saveHolderInfo`, { body, read: anything });

async function open(address = '/zIzavHomePage') {
  const app = await openApp(address);
  const button = (name: string) => app.getByRole('button', { name, exact: true }).last();
  return {
    app,
    button,
    field: (name: string) => app.getByLabelText(name).last(),
    sees: (text: string | RegExp) => expect.element(app.getByText(text).last()).toBeVisible(),
    async prove() {
      await button('其他认证方式').click();
      // Its button pauses for a minute, also for the next test.
      await requestCode({ type: 'email', account: 'demo@tembix.test', operationType: '70' });
      const sheet = app.getByRole('dialog', { name: '安全验证' });
      const sent = (await exchange.codes()).findLast(({ purpose }) => purpose === '70')?.code;
      await sheet
        .getByRole('textbox')
        .first()
        .fill(sent ?? '');
      await sheet
        .getByRole('textbox')
        .last()
        .fill(await exchange.authenticatorCode());
      await sheet.getByRole('button', { name: '确认', exact: true }).click();
    },
  };
}

const expectNobodyNamed = () => {
  const traces = JSON.stringify([{ ...localStorage }, { ...sessionStorage }, logged.mock.calls]);
  expect(traces).not.toMatch(/Mustermann|1701234567|Hauptstr/);
};

/** At the payment for a business card, whose holder has been approved. */
async function openPayment() {
  await save(HOLDER);
  const form = await open();
  void push('/zIzavB2bApplyScreen', { application: { type: await fetchCardType('1') } });
  await expect.element(form.field('* 名字')).toBeDisabled();
  await form.button('下一步').click();
  await form.button('去充值').click();
  await form.field('首次充值').fill('100');
  return form;
}

test('without a card type a form leads to the shop, which can be loaded again', async () => {
  const types = `${CARD_API}/localConfigCardList`;
  await exchange.begin('default', { answers: [{ path: types, code: '5', times: 9 }] });
  const { button, sees } = await open('/zIzavB2cApplyScreen');
  await sees('卡片商店');
  await expect.element(button('重新加载')).toBeVisible();
  await exchange.begin('default');
  await button('重新加载').click();
  await sees('$10.00');
});

test('who applies while nobody knows whether his identity has passed has it asked', async () => {
  const path = '/spot/api/sumsub/getAuthRecord';
  await exchange.begin('default', { answers: [{ path, code: '5', times: 99 }] });
  const { button, sees } = await open();
  await button('申请一张卡').click();
  await sees('网络异常, 请稍后重试!');
  await exchange.begin('default');
  await button('申请一张卡').click();
  await sees('卡片商店');
});

test('a payment whose answer is lost is found among the cards, and nobody is named on the device', async () => {
  const { button, prove, sees } = await openPayment();
  await exchange.begin('lost answers', { path: `${CARD_API}/openCardRecharge` });
  await button('支付 111.5 USDT').click();
  await prove();
  await sees('持卡人信息审核中');
  await sees('申请成功');
  expect(await fetchUserCards()).toHaveLength(1);
  expectNobodyNamed();
});

test('who comes back to a payment whose answer is late hears at its button what is being checked', async () => {
  const { app, button, prove, sees } = await openPayment();
  const { fetch } = window;
  let arrive = () => {};
  const isThere = new Promise<void>((resolve) => {
    arrive = resolve;
  });
  vi.spyOn(window, 'fetch').mockImplementation(async (input, init) => {
    if (`${input}`.includes('openCardRecharge')) await isThere;
    return fetch(input, init);
  });
  await button('支付 111.5 USDT').click();
  await prove();
  await sees(/^正在确认/);
  await app.getByRole('dialog', { name: '安全验证' }).getByRole('button', { name: '关闭' }).click();
  await page.getByRole('dialog', { name: '加载中' }).getByRole('button', { name: '返回' }).click();
  await button('下一步').click();
  await button('去充值').click();
  await expect.element(button('支付 111.5 USDT')).toHaveAttribute('aria-busy', 'true');
  await button('支付 111.5 USDT').click();
  await sees(/仍在确认/);
  arrive();
  await sees(/申请成功/);
});

test('a review without an end keeps nobody waiting', async () => {
  await exchange.begin('card applications', { end: 'endless' });
  const { button, prove, sees } = await openPayment();
  await button('支付 111.5 USDT').click();
  await prove();
  await sees('持卡人信息审核中');
  await button('查看卡片').click();
  await sees('申请中');
});

test('a holder who is being made without a number for that is asked for all the same', async () => {
  const { button, prove, sees } = await openPayment();
  const path = `${CARD_API}/openCardRecharge`;
  const answers = [{ path, code: '0', data: { createHolder: true }, times: 1 }];
  await exchange.begin('default', { answers });
  await button('支付 111.5 USDT').click();
  await prove();
  await sees('持卡人信息审核中');
});

test('who isn’t to be asked again is sent to the cards, and pays nothing twice', async () => {
  const { button, prove, sees } = await openPayment();
  await exchange.begin('card applications', { end: 'holder waiting' });
  await button('支付 111.5 USDT').click();
  await prove();
  await sees('持卡人信息审核中');
  await sees('申请中');
});

test('a price that changes under the payment is refused, and shown', async () => {
  const { button, prove, sees } = await openPayment();
  await expect.element(button('支付 111.5 USDT')).toBeEnabled();
  await exchange.begin('card price', { price: '12' });
  await button('支付 111.5 USDT').click();
  await prove();
  await sees('开卡费用或手续费已变更，请重新确认');
  await button('确认').click();
  await expect.element(button('支付 113.5 USDT')).toBeEnabled();
  expect(await fetchUserCards()).toEqual([]);
});

test('a refused holder is corrected, and a lost answer makes no second one', async () => {
  await exchange.begin('card applications', { end: 'holder refused' });
  await save(HOLDER);
  const type = await fetchCardType('1');
  await exchange.begin('card applications', { end: 'done' });
  const { button, field, sees } = await open();
  void push('/zIzavB2bApplyScreen', { application: { type } });
  await sees('创建持卡人失败');
  await field('* 名字').fill('E');
  await field('* 姓氏').click();
  await sees('请填写正确的名字');
  await expect.element(button('下一步')).toBeDisabled();
  await field('* 名字').fill('Eva');

  await exchange.begin('lost answers', { path: `${CARD_API}/saveHolderInfo` });
  await button('下一步').click();
  await sees('创建持卡人成功');
  const { holderCardVo: holder } = await fetchCardType('1');
  expect(holder).toMatchObject({ holderId: type.holderCardVo?.holderId, firstName: 'Eva' });
});

test.each([
  [
    'accepted is shown before the payment',
    'done',
    /修改之前的信息已经提交[\s\S]*Erika Mustermann/,
    'Erika',
  ],
  ['refused is sent in as he is written now', 'holder refused', '创建持卡人成功', 'Eva'],
])('a holder whom an earlier request has had %s', async (_name, end, told, firstName) => {
  await exchange.begin('card applications', { end: 'holder refused' });
  await save(HOLDER);
  const { button, field, sees } = await open();
  void push('/zIzavB2bApplyScreen', { application: { type: await fetchCardType('1') } });
  await field('* 名字').fill('Eva');
  await exchange.begin('card applications', { end });
  await save(HOLDER);
  await exchange.begin('card applications', { end: 'done' });
  await button('下一步').click();
  await sees(told);
  expect((await fetchCardType('1')).holderCardVo).toMatchObject({ firstName });
});

test('a holder in review is waited for, and nothing is asked of the user', async () => {
  await exchange.begin('card applications', { end: 'holder waiting' });
  await save(HOLDER);
  const { sees, app } = await open();
  void push('/zIzavB2bApplyScreen', { application: { type: await fetchCardType('1') } });
  await sees('持卡人信息审核中');
  await exchange.moveOn({ minutes: 1 });
  await expect.element(app.getByText('持卡人信息审核中')).not.toBeInTheDocument();
});

test('the page without steps sends what it is opened with', async () => {
  const { app, button, field, prove, sees } = await open();
  const { cardTypeId: _, birthday: __, ...known } = HOLDER;
  void push('/zIzavApplyScreen', { application: { fields: known } });
  const email = `${'long.'.repeat(10)}address@tembix.test`;
  const fields = { ...known, email };
  await field('* 邮箱').fill(email);
  await field('首次充值').fill('50');
  // The wheel begins on a day that nobody has chosen yet.
  await expect.element(button('支付 60.75 USDT')).toBeDisabled();
  await app.getByRole('combobox', { name: '生日' }).click();
  await button('确定').click();
  await button('支付 60.75 USDT').click();
  await prove();
  await sees('申请成功');
  const { holderCardVo: holder } = await fetchCardType('1');
  expect(holder).toMatchObject({ ...fields, birthday: dayForExchange(latestBirthday(new Date())) });
});

test('a personal form offers the usual answers, and says what is wrong as soon as it is left', async () => {
  const { app, button, field, sees } = await open();
  void push('/zIzavB2cApplyScreen', { application: { type: await fetchCardType('2') } });
  const income = field('* 年收入');
  await expect.element(income).toHaveValue('30000');
  await income.click();
  await expect.element(income).toHaveValue('');
  await income.fill('50,000.00');
  await expect.element(income).toHaveValue('50000');
  await income.fill('');
  await field('* 名字').fill('Zoë-1');
  await expect.element(field('* 名字')).toHaveValue('Zo');
  await expect.element(income).toHaveValue('30000');

  await field('* 邮箱').fill('abc');
  await field('* 邮政编码').fill('1');
  await field('* 姓氏').click();
  await sees('邮箱格式不正确');
  await sees('请填写正确的邮政编码');

  const choose = async (name: string, option: string) => {
    await app.getByRole('combobox', { name }).click();
    await app.getByRole('dialog').getByText(option, { exact: true }).click();
    await expect.element(app.getByRole('combobox', { name })).toHaveTextContent(option);
  };
  await choose('国家', '德国');
  await choose('城市', '柏林');
  await choose('国家', '法国');
  await expect.element(app.getByRole('combobox', { name: '城市' })).toHaveTextContent('请选择');
  await expect.element(button('下一步')).toBeDisabled();
});

test('a choice that isn’t offered any more is none', async () => {
  const { app } = await open();
  const type = await fetchCardType('2');
  const chosen = { gender: 'F', occupation: 'BLACKSMITH' };
  const holderCardVo = { ...firstFields(type), ...chosen, ...NOT_MADE_YET };
  void push('/zIzavB2cApplyScreen', { application: { type: { ...type, holderCardVo } } });
  await expect.element(app.getByRole('combobox', { name: '性别' })).toHaveTextContent('女');
  await expect.element(app.getByRole('combobox', { name: '职业' })).toHaveTextContent('请选择');
});

test('the papers for a personal card leave, also where its details don’t say that it is one', async () => {
  const { cardTypeId: _, ...person } = HOLDER;
  const { button } = await open();
  const type = { ...(await fetchCardType('2')), cardModel: '' };
  const read = list(record({ occupationCode: text }));
  const { data: occupations } = await get(`${CARD_API}/getOccupations`, { read });
  const occupation = occupations?.[0]?.occupationCode ?? '';
  const photo = { idFrontIdUrl: 'https://f', idBackIdUrl: 'https://b', idHoldIdUrl: 'https://h' };
  const chosen = { gender: 'F', occupation, nationality: 'DE' };
  const papers = {
    idType: 'PASSPORT',
    idNumber: 'C01X',
    idIssueDate: '2020-01-01',
    idExpiryDate: '2030-01-01',
  };
  const holderCardVo = {
    ...firstFields(type),
    ...person,
    ...chosen,
    ...papers,
    ...photo,
    ...NOT_MADE_YET,
  };
  void push('/zIzavB2cApplyScreen', { application: { type: { ...type, holderCardVo } } });
  const sent = vi.spyOn(globalThis, 'fetch');
  await button('下一步').click();
  await expect.element(button('上一步')).toBeVisible();
  await button('下一步').click();
  const saved = () => sent.mock.calls.find(([path]) => String(path).endsWith('saveHolderInfo'));
  await expect.poll(() => String(saved()?.[1]?.body)).toContain('C01X');
});

test('what the exchange leaves out of a saved holder stays as it was written, and can be written', async () => {
  const { cardTypeId: _, ...fields } = HOLDER;
  const { app, button, field, sees } = await open();
  const type = await fetchCardType('1');
  const holderCardVo = { ...firstFields(type), ...fields, ...NOT_MADE_YET };
  void push('/zIzavB2bApplyScreen', { application: { type: { ...type, holderCardVo } } });
  const data = { holderId: 5, status: 'pass_audit', firstName: 'ERIKA' };
  const answers = [{ path: `${CARD_API}/saveHolderInfo`, code: '0', data }];
  await exchange.begin('default', { answers });
  await button('下一步').click();
  await sees('创建持卡人成功');
  // In capitals he is no other one.
  expect(app.getByText(/修改之前的信息已经提交/).elements()).toHaveLength(0);
  await button('去充值').click();
  await button('上一步').click();
  await expect.element(field('* 名字')).toHaveValue('ERIKA');
  await expect.element(field('* 名字')).toBeDisabled();
  await expect.element(field('* 姓氏')).toHaveValue('Mustermann');
  await expect.element(field('* 姓氏')).toBeEnabled();
});

test('what is written of a new holder is there again, until the exchange has one', async () => {
  const { field } = await open();
  const surname = field('* 姓氏');
  const begin = async () =>
    void push('/zIzavB2bApplyScreen', { application: { type: await fetchCardType('1') } });
  const leave = () => {
    pop();
    return expect.element(surname).not.toBeInTheDocument();
  };
  await begin();
  await surname.fill('Mustermann');
  await expect.poll(() => keptHolder('1')?.lastName).toBe('Mustermann');
  expectNobodyNamed();
  await leave();
  await begin();
  await expect.element(surname).toHaveValue('Mustermann');
  await leave();
  await save({ ...HOLDER, lastName: 'Musterfrau' });
  await begin();
  await expect.element(surname).toHaveValue('Musterfrau');
  await expect.poll(() => keptHolder('1')).toBeNull();
});
