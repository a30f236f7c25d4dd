import { randomUUID } from 'node:crypto';
import { badParameter } from '../../http/readBody';
import { forSignedIn, type SignedInCall } from '../../http/route';
import type { Scenario } from '../../scenarios/Scenario';
import type { SandboxFeature } from '../Feature';
import { decide, IDENTITY_QUOTA, identityOf, identityRules, Review } from './identityOf';
import { paperRoutes } from './papers';

/** The first level is passed by whoever has an account, the second one with an identity card. */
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
    withdrawAmount: sort === 1 ? 0 : IDENTITY_QUOTA,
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

/** `{ "name": "…", "email": "demo@tembix.test" }`; without an address, of the first demo account. */
const review = (name: string, decision: Review): Scenario => ({
  name,
  begin(exchange, { email }) {
    const account = exchange.accounts.findByEmail(String(email ?? 'demo@tembix.test'));
    if (!account) throw badParameter('email');
    decide(exchange, account, decision);
  },
});

export const identity: SandboxFeature = {
  routes: [
    forSignedIn('POST', '/spot/api/sumsub/getAuthRecord', records),
    forSignedIn('POST', '/spot/api/sumsub/call_back', () => 'success'),
    forSignedIn('POST', '/spot/api/sumsub/getAccessToken', () => `_act-sandbox-${randomUUID()}`),
    ...paperRoutes,
  ],
  scenarios: [
    review('identity under review', Review.waiting),
    review('identity passed', Review.passed),
    review('identity refused', Review.refused),
    {
      name: 'identity by provider',
      begin: (exchange) => Object.assign(identityRules(exchange), { byProvider: true }),
    },
    {
      name: 'deposits need identity',
      begin: (exchange) => Object.assign(identityRules(exchange), { depositsNeedIdentity: true }),
    },
  ],
};
