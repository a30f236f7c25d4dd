/*
 * Registers the routes that list past triggers, fills, positions and transactions of a futures
 * account, along with the scenario that creates such records.
 */
import { forSignedIn, type SignedInCall } from '../../../http/route';
import type { SandboxFeature } from '../../Feature';
import { futuresHistoryScenario } from './futuresHistoryScenario';
import { fillHistory, positionHistory, triggerHistory } from './records';
import { futuresTransactions, listTransactionTypes } from './transactions';

/**
 * Puts the path under the futures API and requires a signed-in user, whose account the handlers
 * rely on.
 */
const signedIn = (path: string, handle: (call: SignedInCall) => unknown) =>
  forSignedIn('POST', `/futures/api/${path}`, handle);

export const futuresRecords: SandboxFeature = {
  routes: [
    signedIn('order/history_trigger_order_list', triggerHistory),
    signedIn('order/his_trade_list', fillHistory),
    signedIn('position/history_position_list', positionHistory),
    signedIn('record/get_transaction_list_v2', futuresTransactions),
    signedIn('record/get_transaction_scenes', listTransactionTypes),
  ],
  scenarios: [futuresHistoryScenario],
};
