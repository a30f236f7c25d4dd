import type { Exchange } from '../../Exchange';
import { optionalText } from '../../http/readBody';
import type { Route } from '../../http/route';
import { accountFromOptions } from '../../scenarios/accountFromOptions';
import type { Scenario } from '../../scenarios/Scenario';
import type { SandboxFeature } from '../Feature';
import { authenticatorSecret, bindAuthenticator, currentAuthenticatorCode } from './authenticator';
import { captchaRoutes } from './captcha';
import { countryRoutes } from './countries';
import { passwordResetRoutes } from './passwordReset';
import { registrationRoutes } from './registration';
import { signInRoutes } from './signIn';
import { thirdPartyRoutes } from './thirdPartyAccounts';
import { thirdPartyPageRoutes } from './thirdPartyPages';

const routes: readonly Route[] = [
  ...captchaRoutes,
  ...countryRoutes,
  ...signInRoutes,
  ...registrationRoutes,
  ...passwordResetRoutes,
  ...thirdPartyRoutes,
  ...thirdPartyPageRoutes,
];

const scenarios: readonly Scenario[] = [
  {
    name: 'authenticator',
    about: 'Adds an authenticator to an account: { "email": "demo@tembix.test" }.',
    begin(exchange, options) {
      bindAuthenticator(exchange, accountFromOptions(exchange, options), 'JBSWY3DPEHPK3PXP');
    },
  },
  {
    name: 'captcha',
    about: 'Sets the required captcha: 2 is interactive, 3 stays invisible: { "type": "3" }.',
    begin({ conditions }, options) {
      conditions.captcha = optionalText(options, 'type') ?? '2';
    },
  },
];

/** Returns the current code of each account with an authenticator. */
export const currentAuthenticatorCodes = (exchange: Exchange) =>
  exchange.accounts
    .all()
    .filter((account) => authenticatorSecret(exchange, account))
    .map((account) => ({
      email: account.email,
      code: currentAuthenticatorCode(exchange, account),
    }));

export const auth: SandboxFeature = { routes, scenarios };
