import type { Exchange } from '../../Exchange';
import { optionalText } from '../../http/readBody';
import type { Route } from '../../http/route';
import type { Scenario } from '../../scenarios/Scenario';
import { authenticatorCode, authenticatorSecret, bindAuthenticator } from './authenticator';
import { captchaRoutes } from './captcha';
import { outsideAccountRoutes } from './outsideAccounts';
import { outsidePageRoutes } from './outsidePages';
import { passwordResetRoutes } from './passwordReset';
import { registrationRoutes } from './registration';
import { signInRoutes } from './signIn';

export const authRoutes: readonly Route[] = [
  ...captchaRoutes,
  ...signInRoutes,
  ...registrationRoutes,
  ...passwordResetRoutes,
  ...outsideAccountRoutes,
  ...outsidePageRoutes,
];

export const authScenarios: readonly Scenario[] = [
  {
    // `{ "name": "authenticator", "email": "demo@tembix.test" }`: the second factor of that account.
    name: 'authenticator',
    begin({ accounts }, options) {
      const account = accounts.findByEmail(optionalText(options, 'email') ?? 'demo@tembix.test');
      if (account) bindAuthenticator(account, 'JBSWY3DPEHPK3PXP');
    },
  },
  {
    // `{ "name": "captcha", "type": "3" }`: the one that asks nothing.
    name: 'captcha',
    begin({ conditions }, options) {
      conditions.captcha = optionalText(options, 'type') ?? '2';
    },
  },
];

/** What the authenticator apps of the accounts show now. */
export const shownAuthenticatorCodes = ({ accounts, now }: Exchange) =>
  accounts.all().flatMap((account) => {
    const secret = authenticatorSecret(account);
    return secret ? { email: account.email, code: authenticatorCode(secret, now()) } : [];
  });
