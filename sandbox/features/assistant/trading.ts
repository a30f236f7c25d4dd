import { badParameter, integerField } from '../../http/readBody';
import { forSignedIn, get, type SignedInCall } from '../../http/route';
import type { SandboxFeature } from '../Feature';
import { accountState } from '../state';
import { planScenarios } from './plans/spoiledPlans';
import { executeRebalancing, userLevels } from './rebalancing/executing';
import { rebalancingScenarios } from './rebalancing/scenarios';
import { findConversation } from './records';
import { riskModes, riskPreference, saveRiskPreference } from './riskSettings/riskPreference';

/** When the user has acted on what a conversation advised, by its id. */
export const operatedOf = accountState('advice acted on', () => new Map<number, number>());

function markOperated(call: SignedInCall) {
  const { exchange, account, params, body } = call;
  const { id } = findConversation(call, params.conversation ?? '');
  if (integerField(body, 'isOperated') !== 1) throw badParameter('isOperated');
  operatedOf(exchange, account).set(id, integerField(body, 'operateTime'));
  return {};
}

/** What the assistant's advice leads to: settings of its risk, and orders. */
export const assistantTrading: SandboxFeature = {
  routes: [
    get('/futures/api/user/riskPreference/configList', riskModes),
    forSignedIn('GET', '/futures/api/user/riskPreference/get', riskPreference),
    forSignedIn('POST', '/futures/api/user/riskPreference/save', saveRiskPreference),
    forSignedIn('POST', '/futures/api/user/batch_get_user_level', userLevels),
    forSignedIn('POST', '/futures/api/order/ai_rebalance_execute', executeRebalancing),
    forSignedIn('POST', '/spot/api/aent/conversations/:conversation/messages', markOperated),
  ],
  scenarios: [...planScenarios, ...rebalancingScenarios],
};
