import { afterAll, beforeAll, beforeEach, expect, it } from 'vitest';
import { anything } from '@/lib/read';
import { memoryVault } from '@/platform/secureStorage';
import { startTestExchange, type TestExchange } from '../../sandbox/testing';
import { startApp } from './testing/startApp';

const PATH = '/spot/api/common/user_info';

let exchange: TestExchange;

beforeAll(async () => {
  exchange = await startTestExchange();
});
beforeEach(() => exchange.reset());
afterAll(() => exchange.close());

const saved = (
  uid: string,
  loginAccount: string,
  type = 'email',
  country: string | null = null,
) => ({
  uid,
  token: `token-${uid}`,
  loginAccount,
  loginAccountType: type,
  loginCountryCode: country,
});

const SAVED_ACCOUNTS = [
  saved('1', 'ann@mail.test'),
  saved('2', 'andy@mail.test'),
  saved('3', '13800138000', 'mobile', '86'),
  saved('4', '13800138000', 'mobile', '+1'),
  saved('5', '13955558000', 'mobile', '+86'),
];

const respondWithLeakedPassword = (data: unknown, times: number) => {
  const response = { path: PATH, status: 200, code: '10178', msg: 'Leaked', html: null };
  exchange.exchange().conditions.forcedResponses = [{ ...response, data, times }];
};

async function appWithLeakedPassword(data: unknown) {
  const vault = memoryVault({
    auth_account_pool: JSON.stringify(SAVED_ACCOUNTS),
    auth_active_user_id: '1',
  });
  const app = await startApp(exchange, vault);
  const { post } = await import('@/net/http');
  respondWithLeakedPassword(data, 9);
  return { app, sendRequest: () => post(PATH, { read: anything }) };
}

it.each([
  ['an email address in upper case', { account: 'ANN@mail.test', accountType: 'email' }, '2345'],
  [
    'a phone number in another format',
    { account: '0138 0013 8000', accountType: 'mobile', countryCode: '+86' },
    '1245',
  ],
  [
    'a phone number without a country code',
    { account: '13800138000', accountType: 'mobile' },
    '125',
  ],
  [
    'a phone number that is labelled as an email address',
    { account: '13955558000', accountType: 'email' },
    '1234',
  ],
  [
    'a masked phone number that fits one account',
    { account: '139****8000', accountType: 'mobile' },
    '1234',
  ],
  [
    'a masked email address that fits two accounts',
    { account: 'an**@mail.test', accountType: 'email' },
    '12345',
  ],
  [
    'a masked phone number that fits two accounts',
    { account: '138****8000', accountType: 'mobile' },
    '12345',
  ],
  ['no account', {}, '12345'],
  ['no data', null, '12345'],
])(
  'removes only the saved accounts that certainly match a response with %s',
  async (_name, data, remainingUids) => {
    const { app, sendRequest } = await appWithLeakedPassword(data);
    expect(await sendRequest()).toMatchObject({ msg: '', data: null });
    await expect.poll(() => app.displayedTexts.length).toBe(1);
    expect(
      app
        .savedAccounts()
        .map(({ uid }) => uid)
        .join(''),
    ).toBe(remainingUids);
  },
);

it('shows one prompt at a time, which opens the password reset with the account filled in', async () => {
  const { app, sendRequest } = await appWithLeakedPassword({
    account: 'ann@mail.test',
    accountType: 'email',
  });
  let agree = (_: boolean) => {};
  app.promptAnswers.next = () =>
    new Promise((resolve) => {
      agree = resolve;
    });
  await Promise.all([sendRequest(), sendRequest()]);
  await expect.poll(() => app.displayedTexts.length).toBe(1);
  agree(true);
  await expect.poll(app.currentLocation).toBe('/resetPassword');
  const { topPage } = await import('@/navigation/stack/pageStack');
  expect(topPage()?.args).toMatchObject({ prefillAccount: 'ann@mail.test', accountType: 'email' });
  await sendRequest();
  await expect.poll(() => app.displayedTexts.length).toBe(2);
});

it('removes the saved account that was typed in the sign-in form if the response names none', async () => {
  const { app, sendRequest } = await appWithLeakedPassword(null);
  app.signInForm.setState({ accountType: 'email', email: 'andy@mail.test' });
  await sendRequest();
  await expect.poll(() => app.savedAccounts().map(({ uid }) => uid)).not.toContain('2');
});

async function appWithLeakedSession() {
  const app = await startApp(exchange);
  const account = 'demo@tembix.test';
  const typed = { accountType: 'email', email: account, mobile: '', countryCode: '' } as const;
  await app.completeSignIn(exchange.signIn(), typed);
  respondWithLeakedPassword({ account, accountType: 'email' }, 1);
  await app.refreshSignedInUser();
  await expect.poll(app.savedAccounts).toEqual([]);
  return app;
}

it('removes the signed-in account without ending its session, but starts signed out next time', async () => {
  const app = await appWithLeakedSession();
  expect(await app.refreshSignedInUser()).toMatchObject({ code: '0' });
  expect((await startApp(exchange, app.vault)).currentSession().token).toBeNull();
});

it('still reports the end of the session after the exchange has refused to sign the removed account out', async () => {
  const app = await appWithLeakedSession();
  const refusal = { status: 200, code: '10001', msg: 'Refused', data: null, html: null };
  exchange.exchange().conditions.forcedResponses = [
    { path: '/spot/api/user/login_out', times: 1, ...refusal },
  ];
  await app.startSignOut();
  expect(app.displayedTexts.at(-1)).toBe('退出账号：Refused');
  exchange.exchange().accounts.endSessions('10000001');
  await app.refreshSignedInUser();
  await expect.poll(() => app.displayedTexts.at(-1)).toBe('登录已过期，请重新登录');
});
