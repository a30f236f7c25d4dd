import { badParameter, integerField } from '../../http/readBody';
import { forSignedIn, get, type SignedInCall } from '../../http/route';
import type { SandboxFeature } from '../Feature';
import { defineAccountState } from '../state';
import { findConversation } from './conversationRecords';
import { planScenarios } from './plans/applyPlanScenario';
import { contractLeverages, executeRebalancing } from './rebalancing/executeRebalancing';
import { rebalancingScenarios } from './rebalancing/scenarios';
import { riskModes, riskPreference, saveRiskPreference } from './riskSettings/riskPreference';

/** Time at which the user acted on the advice of a conversation, by conversation ID. */
export const followedAdviceOf = defineAccountState(
  'advice acted on',
  () => new Map<number, number>(),
);

function markAdviceFollowed(call: SignedInCall) {
  const { exchange, account, params, body } = call;
  const { id } = findConversation(call, params.conversation ?? '');
  if (integerField(body, 'isOperated') !== 1) throw badParameter('isOperated');
  followedAdviceOf(exchange, account).set(id, integerField(body, 'operateTime'));
  return {};
}

/** Risk preferences, and orders that follow the assistant's advice. */
export const assistantTrading: SandboxFeature = {
  routes: [
    get('/futures/api/user/riskPreference/configList', riskModes),
    forSignedIn('GET', '/futures/api/user/riskPreference/get', riskPreference),
    forSignedIn('POST', '/futures/api/user/riskPreference/save', saveRiskPreference),
    forSignedIn('POST', '/futures/api/user/batch_get_user_level', contractLeverages),
    forSignedIn('POST', '/futures/api/order/ai_rebalance_execute', executeRebalancing),
    forSignedIn('POST', '/spot/api/aent/conversations/:conversation/messages', markAdviceFollowed),
  ],
  scenarios: [...planScenarios, ...rebalancingScenarios],
};
