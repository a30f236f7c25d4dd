import { forSignedIn, post } from '../../http/route';
import type { SandboxFeature } from '../Feature';
import { activityPage } from './activities';
import { activateCoupon, activeCoupon, claimCoupon, couponPage } from './couponRequests';
import { couponScenarios } from './scenarios';
import { claimReward, taskList } from './tasks';

/** Coupons, tasks that users are rewarded for, and activities. */
export const rewards: SandboxFeature = {
  routes: [
    forSignedIn('POST', '/benefit/benefits/getAllCoupon', couponPage),
    forSignedIn('GET', '/benefit/benefits/drawCoupon', claimCoupon),
    forSignedIn('GET', '/benefit/benefits/getCurrentActiveCoupon', activeCoupon),
    forSignedIn('GET', '/benefit/benefits/activeCoupon', activateCoupon),
    forSignedIn('GET', '/benefit/task/list', taskList),
    forSignedIn('POST', '/benefit/task/claim', claimReward),
    post('/benefit/ac-center/get-acs', activityPage),
  ],
  scenarios: couponScenarios,
};
