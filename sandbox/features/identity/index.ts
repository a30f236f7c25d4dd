import { randomUUID } from 'node:crypto';
import { forSignedIn, type SignedInCall } from '../../http/route';
import { accountFromOptions } from '../../scenarios/accountFromOptions';
import type { Scenario } from '../../scenarios/Scenario';
import type { SandboxFeature } from '../Feature';
import { documentRoutes } from './documents';
import {
  IDENTITY_EXTRA_LIMIT_USDT,
  IdentityReview,
  identityOf,
  identityRules,
  setIdentityReview,
} from './identityOf';

/**
 * Returns the verification levels. Every account has passed the first one; the second one requires
 * an identity document.
 */
function verificationLevels({ exchange, account }: SignedInCall) {
  const { review } = identityOf(exchange, account);
  const { checkedByProvider } = identityRules(exchange);
  const level = (sort: number, status: IdentityReview, requirementsReference: string) => ({
    id: String(sort),
    showName: sort === 1 ? 'Registered' : 'Basic',
    sumsubLevel: `level${sort - 1}`,
    authConfigId: sort,
    authConfigName: checkedByProvider ? 'SUMSUB' : 'MANUAL',
    requirementsReference,
    depositStatus: 2,
    c2cStatus: sort === 1 ? 0 : 1,
    withdrawAmount: sort === 1 ? 0 : IDENTITY_EXTRA_LIMIT_USDT,
    sort,
    isPass: status === IdentityReview.passed ? 1 : 0,
    current: sort,
    status,
  });
  return [
    level(1, IdentityReview.passed, 'REGISTRATION_SUCCESSFUL'),
    level(2, review, 'APPLICANT_DATA,IDENTITY_DOCUMENT,SELFIE'),
  ];
}

const reviewScenario = (name: string, result: string, decision: IdentityReview): Scenario => ({
  name,
  about: `The identity documents of an account ${result}: { "email": "demo@tembix.test" }.`,
  begin: (exchange, options) =>
    setIdentityReview(exchange, accountFromOptions(exchange, options), decision),
});

export const identity: SandboxFeature = {
  routes: [
    forSignedIn('POST', '/spot/api/sumsub/getAuthRecord', verificationLevels),
    forSignedIn('POST', '/spot/api/sumsub/call_back', () => 'success'),
    forSignedIn('POST', '/spot/api/sumsub/getAccessToken', () => `_act-sandbox-${randomUUID()}`),
    ...documentRoutes,
  ],
  scenarios: [
    reviewScenario('identity under review', 'are under review', IdentityReview.underReview),
    reviewScenario('identity passed', 'have been accepted', IdentityReview.passed),
    reviewScenario('identity refused', 'have been refused', IdentityReview.refused),
    {
      name: 'identity by provider',
      about: 'An external provider verifies identities, not the exchange.',
      begin: (exchange) => Object.assign(identityRules(exchange), { checkedByProvider: true }),
    },
    {
      name: 'deposits need identity',
      about: 'Only users with a verified identity can deposit.',
      begin: (exchange) => Object.assign(identityRules(exchange), { depositsNeedIdentity: true }),
    },
  ],
};
