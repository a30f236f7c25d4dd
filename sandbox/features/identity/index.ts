import { forSignedIn } from '../../http/route';
import type { SandboxFeature } from '../Feature';
import { profileOf } from '../session';

const PASSED = 1;

export const identity: SandboxFeature = {
  routes: [
    // The first level is passed by whoever has an account, the second one with an identity card.
    forSignedIn('POST', '/spot/api/sumsub/getAuthRecord', ({ exchange, account }) => {
      const hasPassed = profileOf(exchange, account).authLevel >= 1;
      return [{ status: PASSED }, { status: hasPassed ? PASSED : 0 }];
    }),
  ],
};
