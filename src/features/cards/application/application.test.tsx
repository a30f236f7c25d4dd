/*
 * Runs the card application in a browser against a test exchange, from the shop to the finished
 * review. Scenarios on the exchange decide how a review ends, which response gets lost and what a
 * card costs, so a scenario has to begin before the step that it should affect. Most tests open
 * the start page, push a form on top of it, and then check both the screen and what the exchange
 * has stored. Console output is collected so that it can be searched for personal data.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { openApp } from '@/app/testing/openApp';
import { CARD_API, fetchUserCards } from '@/data/cards';
import { latestAllowedBirthday } from '@/lib/cards';
import { dayForExchange } from '@/lib/dates';
import { anything, list, record, text } from '@/lib/read';
import { pop, push } from '@/navigation';
import { get, post } from '@/net/http';
import { openExchange } from '@/net/http/testing/openExchange';
import { signInTo } from '@/session/testing/signInTo';
import { requestCode } from '@/views/security/verification/codes/sendCode';
import { holderDraft } from './holder/holderDraft';
import { initialHolderFields } from './holderForm';
import { fetchCardType } from './queries';

/**
 * Card type 101 is the one that the shop lists as number 1: a holder saved with this ID shows up
 * in `fetchCardType('1')`.
 */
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

/**
 * Spread last over a prepared holder, so that its data fills the form while the exchange still
 * counts it as not created.
 */
const HOLDER_NOT_CREATED = {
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
  // Sends all four kinds of output to one mock, which `expectNoPersonalData` searches later.
  for (const kind of ['debug', 'info', 'warn', 'error'] as const) {
    vi.spyOn(console, kind).mockImplementation(logged);
  }
  exchange = await openExchange();
  await exchange.beginScenario('identity passed');
  // `verify` needs an authenticator code besides the one sent by email.
  await exchange.beginScenario('authenticator');
  await signInTo(exchange);
  // Marks the introduction of the card page as seen.
  await post(`${CARD_API}/user/getVisitRecord`, { body: {}, read: anything });
});

/**
 * Submits a holder straight to the exchange, past the form. Tests use it for holders that exist
 * before the form opens or that change behind its back.
 */
const save = (body: object) => post(`${CARD_API}/saveHolderInfo`, { body, read: anything });

async function open(path = '/zIzavHomePage') {
  const app = await openApp(path);
  // Takes the last match, because a form is pushed on top of another page that may have a button
  // of the same name.
  const button = (name: string) => app.getByRole('button', { name, exact: true }).last();
  return {
    app,
    button,
    field: (name: string) => app.getByLabelText(name).last(),
    sees: (text: string | RegExp) => expect.element(app.getByText(text).last()).toBeVisible(),
    // Passes the security check with two codes: the first text box takes the one sent by email,
    // the last one that of the authenticator.
    async verify() {
      await button('其他认证方式').click();
      // Requests the code directly: after a tap, the button for it stays disabled for a minute,
      // even in the next test.
      await requestCode({ type: 'email', account: 'demo@tembix.test', operationType: '70' });
      const sheet = app.getByRole('dialog', { name: '安全验证' });
      // The exchange may have sent several codes, so this takes the latest one with the purpose
      // requested above.
      const code = (await exchange.sentCodes()).findLast(({ purpose }) => purpose === '70')?.code;
      await sheet
        .getByRole('textbox')
        .first()
        .fill(code ?? '');
      await sheet
        .getByRole('textbox')
        .last()
        .fill(await exchange.authenticatorCode());
      await sheet.getByRole('button', { name: '确认', exact: true }).click();
    },
  };
}

/**
 * Searches both web storages and the collected console output for the surname, the phone number
 * and the street of `HOLDER`.
 */
const expectNoPersonalData = () => {
  const storedText = JSON.stringify([
    { ...localStorage },
    { ...sessionStorage },
    logged.mock.calls,
  ]);
  expect(storedText).not.toMatch(/Mustermann|1701234567|Hauptstr/);
};

/** Opens the payment for a business card whose holder is approved, and types the first top-up. */
async function openPayment() {
  await save(HOLDER);
  const form = await open();
  // Not awaited, as the test has to go on working with the page that this opens.
  void push('/zIzavB2bApplyScreen', { application: { type: await fetchCardType('1') } });
  // The name of an approved holder is locked, so this also waits until the form shows the stored
  // holder.
  await expect.element(form.field('* 名字')).toBeDisabled();
  await form.button('下一步').click();
  await form.button('去充值').click();
  await form.field('首次充值').fill('100');
  return form;
}

test('shows the card shop if the form is opened without a card type, and lets the user reload the shop', async () => {
  const types = `${CARD_API}/localConfigCardList`;
  // The list keeps failing until `default` begins again without these responses, so the shop can
  // only show its button for reloading.
  await exchange.beginScenario('default', { responses: [{ path: types, code: '5', times: 9 }] });
  const { button, sees } = await open('/zIzavB2cApplyScreen');
  await sees('卡片商店');
  await expect.element(button('重新加载')).toBeVisible();
  await exchange.beginScenario('default');
  await button('重新加载').click();
  await sees('$10.00');
});

test("checks the identity verification when the user applies, if its state couldn't be loaded before", async () => {
  const path = '/spot/api/sumsub/getAuthRecord';
  // The failure has to last from the start of the app to the first tap, so that the tap itself
  // runs into it.
  await exchange.beginScenario('default', { responses: [{ path, code: '5', times: 99 }] });
  const { button, sees } = await open();
  await button('申请一张卡').click();
  await sees('网络异常, 请稍后重试!');
  await exchange.beginScenario('default');
  await button('申请一张卡').click();
  await sees('卡片商店');
});

test('finds a payment after a lost response, and stores no personal data on the device', async () => {
  const { button, verify, sees } = await openPayment();
  // Begins only now, after the holder is saved and the form is filled in, so it affects nothing
  // but the payment.
  await exchange.beginScenario('lost answers', { path: `${CARD_API}/openCardRecharge` });
  await button('支付 111.5 USDT').click();
  await verify();
  await sees('持卡人信息审核中');
  await sees('申请成功');
  // Exactly one card shows that the payment was found again and not sent twice.
  expect(await fetchUserCards()).toHaveLength(1);
  expectNoPersonalData();
});

test('tells users who come back to a pending payment that it is still being checked', async () => {
  const { app, button, verify, sees } = await openPayment();
  // Keeps the real function, which the mock below still needs to send requests.
  const { fetch } = window;
  // Replaced at once by the promise's `resolve`, since the function given to a promise runs
  // immediately.
  let allowResponse = () => {};
  const responseAllowed = new Promise<void>((resolve) => {
    allowResponse = resolve;
  });
  vi.spyOn(window, 'fetch').mockImplementation(async (input, init) => {
    // Holds the payment back before it is sent, so it stays pending for as long as the test needs.
    // Other requests pass straight through.
    if (`${input}`.includes('openCardRecharge')) await responseAllowed;
    return fetch(input, init);
  });
  await button('支付 111.5 USDT').click();
  await verify();
  await sees(/^正在确认/);
  // Two layers cover the form: the security check has to be closed first, then the loading dialog
  // can be left.
  await app.getByRole('dialog', { name: '安全验证' }).getByRole('button', { name: '关闭' }).click();
  await page.getByRole('dialog', { name: '加载中' }).getByRole('button', { name: '返回' }).click();
  await button('下一步').click();
  await button('去充值').click();
  // The form has been gone through again, yet the button still shows the first payment as running.
  // Tapping it brings up a message instead of a second payment.
  await expect.element(button('支付 111.5 USDT')).toHaveAttribute('aria-busy', 'true');
  await button('支付 111.5 USDT').click();
  await sees(/仍在确认/);
  allowResponse();
  await sees(/申请成功/);
});

test("lets the user leave a review that doesn't end", async () => {
  // The review never finishes in this scenario, so the button to the cards is the only way on that
  // the test uses.
  await exchange.beginScenario('card applications', { end: 'endless' });
  const { button, verify, sees } = await openPayment();
  await button('支付 111.5 USDT').click();
  await verify();
  await sees('持卡人信息审核中');
  await button('查看卡片').click();
  await sees('申请中');
});

test('shows the review of a new holder even if the response has no order number for it', async () => {
  const { button, verify, sees } = await openPayment();
  const path = `${CARD_API}/openCardRecharge`;
  // Says that a holder is being created, but leaves out the order number that identifies the
  // review. It replaces one response only.
  const responses = [{ path, code: '0', data: { createHolder: true }, times: 1 }];
  await exchange.beginScenario('default', { responses });
  await button('支付 111.5 USDT').click();
  await verify();
  await sees('持卡人信息审核中');
});

test('opens the list of cards when the polling ends before the review does', async () => {
  const { button, verify, sees } = await openPayment();
  await exchange.beginScenario('card applications', { end: 'holder waiting' });
  await button('支付 111.5 USDT').click();
  await verify();
  await sees('持卡人信息审核中');
  // Nothing is tapped after the review appears: the app has to move on to the list by itself.
  await sees('申请中');
});

test('refuses a payment whose price has changed, and shows the new price', async () => {
  const { button, verify, sees } = await openPayment();
  // Waits for the old price to be on screen, so that the change below happens after the user has
  // seen it.
  await expect.element(button('支付 111.5 USDT')).toBeEnabled();
  await exchange.beginScenario('card price', { price: '12' });
  await button('支付 111.5 USDT').click();
  await verify();
  await sees('开卡费用或手续费已变更，请重新确认');
  await button('确认').click();
  // The total was 111.5 for a top-up of 100. The new price of 12 raises it by 2, so the old price
  // was 10 and the remaining 1.5 is the fee.
  await expect.element(button('支付 113.5 USDT')).toBeEnabled();
  expect(await fetchUserCards()).toEqual([]);
});

test("corrects a rejected holder, and doesn't create a second one after a lost response", async () => {
  // Has to begin before the holder is saved, as it decides how the review of that holder ends. The
  // switch to `done` below is for the corrected data.
  await exchange.beginScenario('card applications', { end: 'holder refused' });
  await save(HOLDER);
  const type = await fetchCardType('1');
  await exchange.beginScenario('card applications', { end: 'done' });
  const { button, field, sees } = await open();
  void push('/zIzavB2bApplyScreen', { application: { type } });
  await sees('创建持卡人失败');
  // A single letter is too short for a name. The error appears when the click on the next field
  // takes the focus away.
  await field('* 名字').fill('E');
  await field('* 姓氏').click();
  await sees('请填写正确的名字');
  await expect.element(button('下一步')).toBeDisabled();
  await field('* 名字').fill('Eva');

  // The data reaches the exchange but the response doesn't, so the app has to find out by itself
  // that the holder was stored.
  await exchange.beginScenario('lost answers', { path: `${CARD_API}/saveHolderInfo` });
  await button('下一步').click();
  await sees('创建持卡人成功');
  const { holderCardVo: holder } = await fetchCardType('1');
  // The same holder ID as before shows that the rejected holder was changed and no second one was
  // created.
  expect(holder).toMatchObject({ holderId: type.holderCardVo?.holderId, firstName: 'Eva' });
});

test.each([
  [
    'accepted, shows the accepted data before the payment',
    'done',
    /修改之前的信息已经提交[\s\S]*Erika Mustermann/,
    'Erika',
  ],
  ['refused, sends the data as typed now', 'holder refused', '创建持卡人成功', 'Eva'],
])('if an earlier request for the holder was %s', async (_name, end, expectedText, firstName) => {
  // The first holder is refused, so the form opens for a correction and the user types "Eva". The
  // second `save` then stands for an earlier request with "Erika" that arrives late, and `end`
  // decides its result. If it is accepted, "Erika" stays and the user is told. If it is refused,
  // "Eva" is sent.
  await exchange.beginScenario('card applications', { end: 'holder refused' });
  await save(HOLDER);
  const { button, field, sees } = await open();
  void push('/zIzavB2bApplyScreen', { application: { type: await fetchCardType('1') } });
  await field('* 名字').fill('Eva');
  await exchange.beginScenario('card applications', { end });
  await save(HOLDER);
  // Applies to the data that the form itself sends, so that it would be accepted in both cases.
  await exchange.beginScenario('card applications', { end: 'done' });
  await button('下一步').click();
  await sees(expectedText);
  expect((await fetchCardType('1')).holderCardVo).toMatchObject({ firstName });
});

test('hides the notice about the review as soon as the review is finished', async () => {
  await exchange.beginScenario('card applications', { end: 'holder waiting' });
  await save(HOLDER);
  const { sees, app } = await open();
  void push('/zIzavB2bApplyScreen', { application: { type: await fetchCardType('1') } });
  await sees('持卡人信息审核中');
  // Only the clock of the exchange moves. The form stays open and has to notice the end of the
  // review without any tap.
  await exchange.advanceClock({ minutes: 1 });
  await expect.element(app.getByText('持卡人信息审核中')).not.toBeInTheDocument();
});

test('sends the initial values of the single-page form', async () => {
  const { app, button, field, verify, sees } = await open();
  // Leaves out the card type, which isn't a field of the form, and the birthday, which the test
  // picks by hand below.
  const { cardTypeId: _, birthday: __, ...initialFields } = HOLDER;
  void push('/zIzavApplyScreen', { application: { fields: initialFields } });
  // Has 57 characters before the @ sign. The comparison with the stored holder at the end shows
  // that none of them are cut off.
  const email = `${'long.'.repeat(10)}address@tembix.test`;
  const fields = { ...initialFields, email };
  await field('* 邮箱').fill(email);
  await field('首次充值').fill('50');
  // The date picker starts on a date that isn't chosen until the user confirms it.
  await expect.element(button('支付 60.75 USDT')).toBeDisabled();
  await app.getByRole('combobox', { name: '生日' }).click();
  await button('确定').click();
  await button('支付 60.75 USDT').click();
  await verify();
  await sees('申请成功');
  // Confirming the picker without moving it chooses the date it starts on, which is the latest
  // allowed birthday.
  const { holderCardVo: holder } = await fetchCardType('1');
  expect(holder).toMatchObject({
    ...fields,
    birthday: dayForExchange(latestAllowedBirthday(new Date())),
  });
});

test('fills in common values for a personal card, and shows errors when a field loses the focus', async () => {
  const { app, button, field, sees } = await open();
  void push('/zIzavB2cApplyScreen', { application: { type: await fetchCardType('2') } });
  const income = field('* 年收入');
  await expect.element(income).toHaveValue('30000');
  // The suggested income disappears when the field gets the focus, so the user can type without
  // deleting it first.
  await income.click();
  await expect.element(income).toHaveValue('');
  // Separators and decimals are dropped, so "50,000.00" becomes "50000".
  await income.fill('50,000.00');
  await expect.element(income).toHaveValue('50000');
  // Left empty, the field gets its suggested value back once the focus moves to the name, as
  // checked below.
  await income.fill('');
  // The letter with the dots, the hyphen and the digit are all dropped while typing, which leaves
  // "Zo".
  await field('* 名字').fill('Zoë-1');
  await expect.element(field('* 名字')).toHaveValue('Zo');
  await expect.element(income).toHaveValue('30000');

  await field('* 邮箱').fill('abc');
  await field('* 邮政编码').fill('1');
  // Moves the focus out of the postcode, whose error would not show before that.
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
  // Berlin doesn't belong to the new country, so the city has to be chosen again before the user
  // can go on.
  await choose('国家', '法国');
  await expect.element(app.getByRole('combobox', { name: '城市' })).toHaveTextContent('请选择');
  await expect.element(button('下一步')).toBeDisabled();
});

test('clears a choice that is no longer offered', async () => {
  const { app } = await open();
  const type = await fetchCardType('2');
  // The gender is on offer and stays. The occupation isn't in the exchange's list, so its field
  // asks for a choice again.
  const chosen = { gender: 'F', occupation: 'BLACKSMITH' };
  const holderCardVo = { ...initialHolderFields(type), ...chosen, ...HOLDER_NOT_CREATED };
  void push('/zIzavB2cApplyScreen', { application: { type: { ...type, holderCardVo } } });
  await expect.element(app.getByRole('combobox', { name: '性别' })).toHaveTextContent('女');
  await expect.element(app.getByRole('combobox', { name: '职业' })).toHaveTextContent('请选择');
});

test('sends identity documents for a personal card even if its details have no card model', async () => {
  const { cardTypeId: _, ...person } = HOLDER;
  const { button } = await open();
  const type = { ...(await fetchCardType('2')), cardModel: '' };
  const read = list(record({ occupationCode: text }));
  const { data: occupations } = await get(`${CARD_API}/getOccupations`, { read });
  // Takes a code from the exchange's own list, because the form clears an occupation that isn't
  // offered, and the step would then be incomplete.
  const occupation = occupations?.[0]?.occupationCode ?? '';
  const photo = { idFrontIdUrl: 'https://f', idBackIdUrl: 'https://b', idHoldIdUrl: 'https://h' };
  const chosen = { gender: 'F', occupation, nationality: 'DE' };
  const documents = {
    idType: 'PASSPORT',
    idNumber: 'C01X',
    idIssueDate: '2020-01-01',
    idExpiryDate: '2030-01-01',
  };
  const holderCardVo = {
    ...initialHolderFields(type),
    ...person,
    ...chosen,
    ...documents,
    ...photo,
    ...HOLDER_NOT_CREATED,
  };
  void push('/zIzavB2cApplyScreen', { application: { type: { ...type, holderCardVo } } });
  // Only watches: without a mock implementation, the requests still go out. It is set up before
  // the steps so that it sees the save.
  const fetchSpy = vi.spyOn(globalThis, 'fetch');
  await button('下一步').click();
  // The button for going back is missing on the first step, so this makes sure that the next tap
  // belongs to the second step.
  await expect.element(button('上一步')).toBeVisible();
  await button('下一步').click();
  const findSaveRequest = () =>
    fetchSpy.mock.calls.find(([path]) => String(path).endsWith('saveHolderInfo'));
  // The number of the identity document in the request proves that the documents are sent although
  // `cardModel` is empty.
  await expect.poll(() => String(findSaveRequest()?.[1]?.body)).toContain('C01X');
});

test('keeps typed values that are missing in the response, and lets the user edit them', async () => {
  const { cardTypeId: _, ...fields } = HOLDER;
  const { app, button, field, sees } = await open();
  const type = await fetchCardType('1');
  const holderCardVo = { ...initialHolderFields(type), ...fields, ...HOLDER_NOT_CREATED };
  void push('/zIzavB2bApplyScreen', { application: { type: { ...type, holderCardVo } } });
  // Contains the first name but not the surname, so the test can tell returned values from values
  // that were only typed.
  const data = { holderId: 5, status: 'pass_audit', firstName: 'ERIKA' };
  const responses = [{ path: `${CARD_API}/saveHolderInfo`, code: '0', data }];
  await exchange.beginScenario('default', { responses });
  await button('下一步').click();
  await sees('创建持卡人成功');
  // The same name in capital letters doesn't count as a different holder.
  expect(app.getByText(/修改之前的信息已经提交/).elements()).toHaveLength(0);
  await button('去充值').click();
  await button('上一步').click();
  // The name from the response replaces the typed one and is locked. The surname was missing
  // there, so it keeps what was typed and stays open for changes.
  await expect.element(field('* 名字')).toHaveValue('ERIKA');
  await expect.element(field('* 名字')).toBeDisabled();
  await expect.element(field('* 姓氏')).toHaveValue('Mustermann');
  await expect.element(field('* 姓氏')).toBeEnabled();
});

test('restores the typed data of a new holder until the exchange has stored the holder', async () => {
  const { field } = await open();
  const surname = field('* 姓氏');
  const openForm = async () =>
    void push('/zIzavB2bApplyScreen', { application: { type: await fetchCardType('1') } });
  // Waits until the form is really gone. Otherwise the next check could still find the field of
  // the old form.
  const leave = () => {
    pop();
    return expect.element(surname).not.toBeInTheDocument();
  };
  await openForm();
  await surname.fill('Mustermann');
  // The draft is written some time after typing, so leaving the form earlier could lose it.
  await expect.poll(() => holderDraft('1')?.lastName).toBe('Mustermann');
  // The draft can be read back at this point, but the name must not appear as plain text in the
  // web storages or the console.
  expectNoPersonalData();
  await leave();
  await openForm();
  await expect.element(surname).toHaveValue('Mustermann');
  await leave();
  // From here on the exchange has a holder of its own, whose surname must win over the draft.
  await save({ ...HOLDER, lastName: 'Musterfrau' });
  await openForm();
  await expect.element(surname).toHaveValue('Musterfrau');
  // The draft has served its purpose once the holder is stored, and is deleted shortly after the
  // form opens.
  await expect.poll(() => holderDraft('1')).toBeNull();
});
