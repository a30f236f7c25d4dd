import { forSignedIn } from '../../http/route';
import type { SandboxFeature } from '../Feature';
import { fundRecords } from './fundRecords';
import { paymentList } from './paymentLists';

/** Records of deposits, withdrawals and all other changes to the spot account. */
export const records: SandboxFeature = {
  routes: [
    forSignedIn('POST', '/spot/api/user/assets/spot/getRecordList', fundRecords),
    forSignedIn('POST', '/spot/api/record/new_deposit_list', paymentList('deposit')),
    forSignedIn('POST', '/spot/api/record/new_withdraw_list', paymentList('withdraw')),
  ],
};
