import type { Exchange } from '../../Exchange';
import { optionalText } from '../../http/readBody';
import type { Route } from '../../http/route';
import { accountIn } from '../../scenarios/accountIn';
import type { Scenario } from '../../scenarios/Scenario';
import type { SandboxFeature } from '../Feature';
import { authenticatorSecret, bindAuthenticator, shownCode } from './authenticator';
import { captchaRoutes } from './captcha';
import { countryRoutes } from './countries';
import { outsideAccountRoutes } from './outsideAccounts';
import { outsidePageRoutes } from './outsidePages';
import { passwordResetRoutes } from './passwordReset';
import { registrationRoutes } from './registration';
import { signInRoutes } from './signIn';

const routes: readonly Route[] = [
  ...captchaRoutes,
  ...countryRoutes,
  ...signInRoutes,
  ...registrationRoutes,
  ...passwordResetRoutes,
  ...outsideAccountRoutes,
  ...outsidePageRoutes,
];

const scenarios: readonly Scenario[] = [
  {
    name: 'authenticator',
    about: 'Adds an authenticator to an account: { "email": "demo@tembix.test" }.',
    begin(exchange, options) {
      bindAuthenticator(exchange, accountIn(exchange, options), 'JBSWY3DPEHPK3PXP');
    },
  },
  {
    name: 'captcha',
    about: 'The captcha asks a question, or stays invisible: { "type": "3" }.',
    begin({ conditions }, options) {
      conditions.captcha = optionalText(options, 'type') ?? '2';
    },
  },
];

/** What the authenticator apps of the accounts show now. */
export const shownAuthenticatorCodes = (exchange: Exchange) =>
  exchange.accounts
    .all()
    .filter((account) => authenticatorSecret(exchange, account))
    .map((account) => ({ email: account.email, code: shownCode(exchange, account) }));

export const auth: SandboxFeature = { routes, scenarios };
