import { type Account, DEMO_PASSWORD } from '../../accounts';
import type { Exchange } from '../../Exchange';
import { badParameter, integerField, textField } from '../../http/readBody';
import { deviceIdOf, forSignedIn, type Route, type SignedInCall } from '../../http/route';
import type { Scenario } from '../../scenarios/Scenario';
import type { SandboxFeature } from '../Feature';
import { defineAccountState } from '../state';

const newProfile = ({ uid, email, mobile, nickName }: Account) => ({
  id: uid,
  email,
  nickName,
  userAccount: email || (mobile?.number ?? ''),
  mobileNumber: mobile?.number ?? null,
  countryCode: mobile?.countryCode ?? null,
  googleStatus: 0,
  passkeyStatus: 0,
  isOpenMobileCheck: mobile ? 1 : 0,
  accountStatus: 0,
  authLevel: 0,
  openContract: 0,
  inviteCode: `TX${uid.slice(-4)}`,
  inviteUrl: `https://www.tembix.test/join/TX${uid.slice(-4)}`,
  isSub: 0,
  regTime: '2025-03-01T08:00:00.000Z',
  tokenExpireHour: 168,
});

/** Response of `user_info`. Features update it when the user changes their data. */
export const profileOf = defineAccountState(
  'profile',
  (_exchange, account): ReturnType<typeof newProfile> & Record<string, unknown> =>
    newProfile(account),
);

/** Device that receives the account's push notifications. The sandbox sends none. */
export const pushClientOf = defineAccountState('pushClient', () => ({ id: null as string | null }));

function savePushClient({ exchange, account, body }: SignedInCall) {
  if (integerField(body, 'platform') !== 1) throw badParameter('platform');
  pushClientOf(exchange, account).id = textField(body, 'clientId');
  return true;
}

const routes: readonly Route[] = [
  forSignedIn('POST', '/spot/api/push/saveCid', savePushClient),
  forSignedIn('POST', '/spot/api/common/user_info', ({ exchange, account }) =>
    profileOf(exchange, account),
  ),
  forSignedIn('POST', '/spot/api/user/login_out', ({ exchange, headers }) => {
    exchange.accounts.signOut(String(headers['raduvaza-token']));
    return 'success';
  }),
  // Ends only sessions on the device that sent the request: anyone could send another user's uid.
  forSignedIn('POST', '/spot/api/account-switch/device/unbind', ({ exchange, body, headers }) => {
    exchange.accounts.endSessionsOnDevice(deviceIdOf(headers), String(integerField(body, 'uid')));
    return true;
  }),
];

/**
 * Signs in to a test account without a password: `POST /sandbox/sign-in {"email":
 * "demo@tembix.test"}`.
 */
export function signInTestAccount(exchange: Exchange, body: Record<string, unknown>) {
  const { accounts } = exchange;
  const account = accounts.findByEmail(textField(body, 'email'));
  if (!account) throw badParameter('email');
  return { token: accounts.signIn(account.uid), user: profileOf(exchange, account) };
}

const NEW_USER = { uid: '10000009', email: 'new@tembix.test', nickName: 'New' };

const scenarios: readonly Scenario[] = [
  {
    name: 'new user',
    about: 'Adds an empty account: new@tembix.test, with the password of the demo account.',
    begin({ accounts }) {
      accounts.endSessions(NEW_USER.uid);
      accounts.add({ ...NEW_USER, features: new Map() }, DEMO_PASSWORD);
    },
  },
  {
    name: 'expired session',
    about: 'Ends the sessions of all accounts, or of one: { "email": "demo@tembix.test" }.',
    begin({ accounts }, { email }) {
      for (const account of accounts.all()) {
        if (!email || account.email === email) accounts.endSessions(account.uid);
      }
    },
  },
];

export const session: SandboxFeature = { routes, scenarios };
