import { forSignedIn, get } from '../../http/route';
import type { SandboxFeature } from '../Feature';
import { chat } from './chat';
import { listConversations, listMessages } from './conversationRecords';
import { quickQuestions } from './quickQuestions';
import { assistantScenarios } from './scenarios';

const AGENT_PATH = '/spot/api/agent/api/v1/agent';

/** Assistant that answers questions and analyses accounts by fixed rules. */
export const assistant: SandboxFeature = {
  routes: [
    forSignedIn('POST', `${AGENT_PATH}/chat/stream`, chat),
    forSignedIn('GET', `${AGENT_PATH}/conversations`, listConversations),
    forSignedIn('GET', `${AGENT_PATH}/conversations/:id/messages`, listMessages),
    get('/operations/api/ai_quick_question/question/list', quickQuestions),
  ],
  scenarios: assistantScenarios,
};
