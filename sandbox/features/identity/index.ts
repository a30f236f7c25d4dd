import { randomUUID } from 'node:crypto';
import { forSignedIn, type SignedInCall } from '../../http/route';
import { accountFromOptions } from '../../scenarios/accountFromOptions';
import type { Scenario } from '../../scenarios/Scenario';
import type { SandboxFeature } from '../Feature';
import { documentRoutes } from './documents';
import {
  IDENTITY_EXTRA_LIMIT_USDT,
  identityOf,
  identityRules,
  Review,
  setIdentityReview,
} from './identityOf';

/**
 * Returns the verification levels. Every account has passed the first one; the second one requires
 * an identity document.
 */
function records({ exchange, account }: SignedInCall) {
  const { review } = identityOf(exchange, account);
  const { byProvider } = identityRules(exchange);
  const level = (sort: number, status: Review, requirementsReference: string) => ({
    id: String(sort),
    showName: sort === 1 ? 'Registered' : 'Basic',
    sumsubLevel: `level${sort - 1}`,
    authConfigId: sort,
    authConfigName: byProvider ? 'SUMSUB' : 'MANUAL',
    requirementsReference,
    depositStatus: 2,
    c2cStatus: sort === 1 ? 0 : 1,
    withdrawAmount: sort === 1 ? 0 : IDENTITY_EXTRA_LIMIT_USDT,
    sort,
    isPass: status === Review.passed ? 1 : 0,
    current: sort,
    status,
  });
  return [
    level(1, Review.passed, 'REGISTRATION_SUCCESSFUL'),
    level(2, review, 'APPLICANT_DATA,IDENTITY_DOCUMENT,SELFIE'),
  ];
}

const review = (name: string, what: string, decision: Review): Scenario => ({
  name,
  about: `The identity documents of an account ${what}: { "email": "demo@tembix.test" }.`,
  begin: (exchange, options) =>
    setIdentityReview(exchange, accountFromOptions(exchange, options), decision),
});

export const identity: SandboxFeature = {
  routes: [
    forSignedIn('POST', '/spot/api/sumsub/getAuthRecord', records),
    forSignedIn('POST', '/spot/api/sumsub/call_back', () => 'success'),
    forSignedIn('POST', '/spot/api/sumsub/getAccessToken', () => `_act-sandbox-${randomUUID()}`),
    ...documentRoutes,
  ],
  scenarios: [
    review('identity under review', 'are under review', Review.waiting),
    review('identity passed', 'have been accepted', Review.passed),
    review('identity refused', 'have been refused', Review.refused),
    {
      name: 'identity by provider',
      about: 'An external provider verifies identities, not the exchange.',
      begin: (exchange) => Object.assign(identityRules(exchange), { byProvider: true }),
    },
    {
      name: 'deposits need identity',
      about: 'Only users with a verified identity can deposit.',
      begin: (exchange) => Object.assign(identityRules(exchange), { depositsNeedIdentity: true }),
    },
  ],
};
