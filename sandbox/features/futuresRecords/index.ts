import { forSignedIn } from '../../http/route';
import type { SandboxFeature } from '../Feature';
import { futuresTransactions } from './transactions';

/** What has happened in the futures account. */
export const futuresRecords: SandboxFeature = {
  routes: [forSignedIn('POST', '/futures/api/record/get_transaction_list_v2', futuresTransactions)],
};
