import { afterAll, beforeEach, describe, expect, test } from 'vitest';
import { inLanguage, LANGUAGES, type ServerText } from '../../http/inLanguage';
import type { SignedInCall } from '../../http/route';
import { beginScenario } from '../../scenarios';
import { accountFromOptions } from '../../scenarios/accountFromOptions';
import { startTestExchange } from '../../testing';
import { answerQuestion } from './answers';
import { advisePlans } from './plans/advisePlans';

const server = await startTestExchange();
afterAll(() => server.close());
beforeEach(() => server.reset());

const AGENT_PATH = 'spot/api/agent/api/v1/agent';

interface Event {
  readonly type: string;
  readonly [name: string]: unknown;
}

/** Returns all events of the stream. The last entry is null if the connection breaks. */
async function askAssistant(body: object): Promise<(Event | null)[]> {
  const response = await fetch(`${server.url}/${AGENT_PATH}/chat/stream`, {
    method: 'POST',
    headers: {
      'content-type': 'application/json',
      'raduvaza-token': server.signIn(),
      language: 'en-US',
    },
    body: JSON.stringify({ interactionMode: 'FREE_CHAT', isSystemTrigger: false, ...body }),
  });
  const decoder = new TextDecoder('utf-8', { fatal: true });
  let text = '';
  let isComplete = true;
  try {
    for await (const chunk of response.body ?? []) text += decoder.decode(chunk, { stream: true });
  } catch {
    isComplete = false;
  }
  const events = text.split(/\r?\n\r?\n/).flatMap((block): Event[] => {
    const name = /^event: (.*)$/m.exec(block)?.[1];
    const data = /^data: ?(.*)$/m.exec(block)?.[1];
    return data ? [{ ...(name && { type: name }), ...JSON.parse(data) }] : [];
  });
  return isComplete ? events : [...events, null];
}

const textOf = (events: readonly (Event | null)[]) =>
  events.map((event) => (event?.type === 'chunk' ? event.content : '')).join('');

const messagesOf = (sessionId: unknown) =>
  server.requestData(`${AGENT_PATH}/conversations/${sessionId}/messages?limit=50`);

describe('questions', () => {
  test.each([
    ['How is BTC today?', /BTC stands at \*\*[\d,.]+ USDT\*\*/],
    ['What rises most today?', /Rising most/],
    ['What are my assets worth?', /worth \*\*[\d,.]+ USDT\*\*/],
    ['How are my positions?', /no positions/],
    ['Which orders are open?', /no open orders/],
    ['What is a liquidation?', /margin no longer covers/],
    ['Hello', /I can tell you about/],
  ])('answers "%s"', async (message, answer) => {
    expect(textOf(await askAssistant({ message }))).toMatch(answer);
  });

  test('continues and stores a conversation, and hides it from other users', async () => {
    const [first] = await askAssistant({ message: 'How is BTC?' });
    const { sessionId } = first as Event;
    const second = await askAssistant({ message: 'And ETH?', sessionId });
    const { messages } = await messagesOf(sessionId);
    expect(messages.map(({ role, status }: Record<string, number>) => [role, status])).toEqual([
      [1, 2],
      [2, 2],
      [1, 2],
      [2, 2],
    ]);
    expect(messages[3].content).toBe(textOf(second));
    expect(await server.requestData(`${AGENT_PATH}/conversations`)).toMatchObject([
      { sessionId, title: 'How is BTC?', conversationType: 1 },
    ]);
    const { code } = await server.request(
      `${AGENT_PATH}/conversations/${sessionId}/messages`,
      null,
      '10000002',
    );
    expect(code).toBe('404');
  });

  test('completes and stores a reply whose stream breaks', async () => {
    beginScenario(server.exchange(), 'broken answers', { characters: 20 });
    const events = await askAssistant({ message: 'Hello' });
    expect(events.at(-1)).toBeNull();
    const partialText = textOf(events);
    const storedReply = async () => (await messagesOf((events[0] as Event).sessionId)).messages[1];
    expect((await storedReply()).status).toBe(1);
    await expect.poll(async () => (await storedReply()).status, { timeout: 5000 }).toBe(2);
    expect((await storedReply()).content.length).toBeGreaterThan(partialText.length);
  });
});

test('starts a new conversation for an analysis, and finds bad habits in closed positions', async () => {
  beginScenario(server.exchange(), 'futures history', {});
  const events = await askAssistant({
    interactionMode: 'FEATURE',
    feature: 'BAD_HABIT_ANALYSIS',
    message: 'Bad habits',
  });
  const result = events.find((event) => event?.type === 'structured');
  expect(result).toMatchObject({ card: { has_enough_data: true } });
  const { habits } = (result as unknown as { card: { habits: object[] } }).card;
  expect(habits).toContainEqual(expect.objectContaining({ type: 'NIGHT_TRADING' }));
  const [{ sessionId, conversationType }] = await server.requestData(`${AGENT_PATH}/conversations`);
  expect(conversationType).toBe(2);
  const { messages } = await messagesOf(sessionId);
  expect(messages[1]).toMatchObject({ featureType: 'BAD_HABIT_ANALYSIS', status: 2 });
  expect(JSON.parse(messages[1].content.replace(/```(json)?/g, ''))).toEqual(result?.card);
});

// Not for Chinese: `el-GR` is the exchange's code for traditional Chinese.
test.each(LANGUAGES.filter((language) => !/^(?:en|zh|el)/.test(language)))(
  'translates replies into %s completely',
  (language) => {
    const exchange = server.exchange();
    const account = accountFromOptions(exchange, {});
    const headers = { language, host: 'api.localhost' };
    const call = { exchange, account, headers } as unknown as SignedInCall;
    const translate = (text: ServerText) => inLanguage(call, text);
    const replies = [
      ...['BTC', 'assets', 'orders', 'liquidation', 'stop loss', 'Hi'].map((question) =>
        answerQuestion(call, question),
      ),
      JSON.stringify(advisePlans({ exchange, account, translate }).card),
    ].join('\n');
    expect(replies).not.toMatch(/\b(?:the|is|your|has|have|within|worth|can)\b|\{\w+\}/i);
    expect(replies).toContain('](http://www.localhost/en_US/cms/agreement)');
  },
);
