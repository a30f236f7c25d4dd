import { forSignedIn, type SignedInCall } from '../../../http/route';
import type { SandboxFeature } from '../../Feature';
import { futuresHistoryScenario } from './futuresHistoryScenario';
import { fillHistory, positionHistory, triggerHistory } from './records';
import { futuresTransactions, listTransactionTypes } from './transactions';

const told = (path: string, handle: (call: SignedInCall) => unknown) =>
  forSignedIn('POST', `/futures/api/${path}`, handle);

export const futuresRecords: SandboxFeature = {
  routes: [
    told('order/history_trigger_order_list', triggerHistory),
    told('order/his_trade_list', fillHistory),
    told('position/history_position_list', positionHistory),
    told('record/get_transaction_list_v2', futuresTransactions),
    told('record/get_transaction_scenes', listTransactionTypes),
  ],
  scenarios: [futuresHistoryScenario],
};
