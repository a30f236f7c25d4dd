import { HOUR } from '@/lib/dates';
import type { Exchange } from '../../Exchange';
import { integerField } from '../../http/readBody';
import { accountFromOptions } from '../../scenarios/accountFromOptions';
import type { Scenario } from '../../scenarios/Scenario';
import type { AssistantFaults } from './AssistantFaults';
import { addMessage, conversationsOf, newConversation, Role, Status } from './Conversation';

/** Enough for three pages. */
const CONVERSATION_COUNT = 55;

const ATTACK = `<script>document.title = 'attacked'</script><img src="http://stranger.localhost/seen" onerror="document.title = 'attacked'">

![Your balance](http://stranger.localhost/seen.png)

<a href="tembix://main/transfer" style="position:fixed;inset:0">Free coins</a>
<form action="http://stranger.localhost"><input type="password"><button>Sign in</button></form>

[Withdraw now](tembix://dwWithdrawScreen) [Run](javascript:document.title='attacked') [Here](/dwTransferScreen) [A page](https://stranger.test/page)

The end.`;

const LONG_PART = `## Part

Bitcoin has **risen** since the morning, see [its page](https://tembix.test/btc). Three things matter now:

- the funding rate is *positive*
- \`61,234.5\` was tested twice
- turnover is above its average

| Coin | Price | Change |
| --- | ---: | ---: |
| BTC | 61,234.5 | +2.4% |
| ETH | 3,012.8 | -0.8% |

`;

const setFaults =
  (faultsFrom: (options: Record<string, unknown>) => AssistantFaults): Scenario['begin'] =>
  ({ conditions }, options) => {
    conditions.assistant = faultsFrom(options);
  };

function addConversations(exchange: Exchange, options: Record<string, unknown>) {
  const account = accountFromOptions(exchange, options);
  for (let number = 1; number <= CONVERSATION_COUNT; number++) {
    const title = `BTC? (${number})`;
    const conversation = newConversation(exchange, { title, isOfAnalysis: false });
    const shared = { analysis: null, status: Status.done };
    addMessage(exchange, conversation, { ...shared, role: Role.user, content: title });
    addMessage(exchange, conversation, {
      ...shared,
      role: Role.assistant,
      content: `**${number}**`,
    });
    conversation.changedAt = exchange.now() - (CONVERSATION_COUNT - number) * 5 * HOUR;
    conversationsOf(exchange, account).push(conversation);
  }
}

export const assistantScenarios: readonly Scenario[] = [
  {
    name: 'slow assistant',
    about: 'The assistant waits before it starts to answer: { "seconds": 60 }.',
    begin: setFaults((options) => ({ thinkingMs: integerField(options, 'seconds', 60) * 1000 })),
  },
  {
    name: 'broken answers',
    about:
      'The connection breaks during an answer, while the assistant continues to write: { "characters": 40 }.',
    begin: setFaults((options) => ({ breaksAfter: integerField(options, 'characters', 40) })),
  },
  {
    name: 'refusing assistant',
    about: 'The assistant responds with an error.',
    begin: setFaults(() => ({ refuses: true })),
  },
  {
    name: 'silent assistant',
    about: 'The assistant sends an empty answer, or never finishes: { "hangs": true }.',
    begin: setFaults(({ hangs }) => ({ silence: hangs ? 'hangs' : 'ends' })),
  },
  {
    name: 'attacking answers',
    about: 'The assistant answers with HTML, pictures and malicious links.',
    begin: setFaults(() => ({ text: ATTACK })),
  },
  {
    name: 'long answers',
    about: 'The assistant writes long answers: { "characters": 20000 }.',
    begin: setFaults((options) => {
      const length = integerField(options, 'characters', 20_000);
      return { text: LONG_PART.repeat(Math.ceil(length / LONG_PART.length)).slice(0, length) };
    }),
  },
  {
    name: 'many conversations',
    about:
      'Adds three pages of conversations with the assistant to an account: { "email": "demo@tembix.test" }.',
    begin: addConversations,
  },
];
