import { forSignedIn, post } from '../../http/route';
import type { SandboxFeature } from '../Feature';
import { activityPage } from './activities';
import { couponScenarios } from './scenarios';
import { claimReward, taskList } from './tasks';
import { activateCoupon, activeCoupon, allCoupons, drawCoupon } from './useCoupons';

/** Coupons, tasks that earn them, and activities. */
export const rewards: SandboxFeature = {
  routes: [
    forSignedIn('POST', '/benefit/benefits/getAllCoupon', allCoupons),
    forSignedIn('GET', '/benefit/benefits/drawCoupon', drawCoupon),
    forSignedIn('GET', '/benefit/benefits/getCurrentActiveCoupon', activeCoupon),
    forSignedIn('GET', '/benefit/benefits/activeCoupon', activateCoupon),
    forSignedIn('GET', '/benefit/task/list', taskList),
    forSignedIn('POST', '/benefit/task/claim', claimReward),
    post('/benefit/ac-center/get-acs', activityPage),
  ],
  scenarios: couponScenarios,
};
