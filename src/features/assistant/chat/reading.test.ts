import { beforeAll, describe, expect, test } from 'vitest';
import { initKvStore } from '@/platform/storage';
import { cardKey, readStoredCard } from '../cards/makeCard';
import type { ChatView, Turn } from './ChatView';
import { chatItems } from './chatItems';
import { withMessages } from './loadChat';
import { type MessageStatus, readMessages, readTime } from './Message';

beforeAll(() => initKvStore());

const TIME = Date.UTC(2026, 2, 7, 8, 30);

test.each([
  [TIME / 1000],
  [TIME],
  [String(TIME * 1000)],
  ['2026-03-07T08:30:00'],
  ['2026-03-07 08:30:00'],
  ['2026-03-07T08:30:00z'],
  ['2026-03-07T10:30:00+02:00'],
])('a message of %j', (value) => expect(readTime(value)).toBe(TIME));

test.each([[null], [''], ['soon'], [undefined]])('no time: %j', (value) =>
  expect(readTime(value)).toBeNull(),
);

const source = {
  analysis: 'REBALANCING_ALGORITHM',
  sessionId: 'a',
  writtenAt: TIME,
  reply: '',
} as const;

test('a card is the same however its members are ordered, and another one elsewhere', () => {
  const keyOf = (sessionId: string, content: unknown) =>
    cardKey(sessionId, 'REBALANCING_ALGORITHM', content);
  const key = keyOf('a', { b: [1, { d: 2, c: null }], a: 'x' });
  expect(keyOf('a', { a: 'x', b: [1, { c: null, d: 2 }] })).toBe(key);
  expect(keyOf('b', { a: 'x', b: [1, { c: null, d: 2 }] })).not.toBe(key);
  expect(keyOf('a', { a: 'x', b: [1, { c: null, d: 3 }] })).not.toBe(key);
});

test.each([
  ['{"positions":[1]}'],
  ['[1]'],
  ['```json\n{"positions":[1]}\n```'],
  ['Here:\n```\n[1]\n```\nDone.'],
  ['```json\n{"positions":\n[1]\n}'],
])('the stored result %j', (text) =>
  expect(readStoredCard(text, source)?.content).toEqual({ positions: [1] }),
);

test.each(['%', '```json\n%\n```'])('a code block within a result belongs to it: %s', (frame) => {
  const content = { items: [{ analysis_logic: '```\nRSI 30\n```' }] };
  const text = frame.replace('%', JSON.stringify(content, null, 1));
  expect(readStoredCard(text, source)?.content).toEqual(content);
});

test.each([['Sorry'], ['7'], ['{"positions":']])('%j is no result', (text) =>
  expect(readStoredCard(text, source)).toBeNull(),
);

test.each(['BAD_HABIT_ANALYSIS', 'ACCOUNT_HEALTH_SCAN'] as const)(
  'a list is no result of %s: nothing in it would say that all is well',
  (analysis) => expect(readStoredCard('[1]', { ...source, analysis })).toBeNull(),
);

test.each<[string, object, MessageStatus, string]>([
  ['a plan', { items: [{ symbol: 'BTCUSDT' }] }, 'done', 'card'],
  ['a plan that has failed', { items: [{ symbol: 'BTCUSDT' }] }, 'failed', 'failure'],
  ['no plan', { items: [] }, 'failed', 'card'],
])('%s', (_, content, status, kind) => {
  const message = {
    id: '1',
    isFromUser: false,
    isFromAgent: true,
    writtenAt: TIME,
    status,
    content: JSON.stringify(content),
    analysis: 'RECOMMENDED_TRADING_PLAN_GENERATION',
  } as const;
  const view = { messages: [message], turns: [], notes: [], sessionId: 'a', hiddenUpTo: '0' };
  const [item] = chatItems(view as unknown as ChatView);
  expect(item?.kind).toBe(kind);
  expect(JSON.stringify(item)).not.toContain(kind === 'failure' ? 'BTCUSDT' : 'failure');
});

test.each([
  ['The market is closed.', 'answer'],
  ['{"has_high_risk":false}', undefined],
  ['```json\n[1]\n```', undefined],
])('what a tool has stored is no result: %s', (content, kind) => {
  const { messages } = readMessages({
    messages: [{ id: 1, role: 4, content, featureType: 'ACCOUNT_HEALTH_SCAN' }],
  });
  const view = { messages, turns: [], notes: [], sessionId: 'a', hiddenUpTo: '0' };
  expect(chatItems(view as unknown as ChatView)[0]?.kind).toBe(kind);
});

test('what is stored without a text says nothing, unless the answer has failed', () => {
  const id = '7000000000000000001';
  const { messages } = readMessages({
    messages: [
      { id, role: 1, content: 'How is BTC?' },
      { role: 2, status: 1 },
      { role: 4, status: 3 },
      { role: 2, status: 3 },
      { role: 2, status: 1 },
    ],
  });
  expect(messages.map(({ status }) => status)).toEqual([
    'done',
    'done',
    'done',
    'failed',
    'writing',
  ]);
  const view = { messages, turns: [], notes: [], sessionId: 'a', hiddenUpTo: '0' };
  const kinds = chatItems(view as unknown as ChatView).map(({ kind }) => kind);
  // In the order in which they have come, though most have no id.
  expect(kinds).toEqual(['question', 'failure', 'thinking']);
});

describe('a stored question', () => {
  const question = { id: '1', role: 1, content: 'How is BTC?' };
  const answer = { id: '2', role: 2, content: 'It rises.' };
  const turn = { id: 'a', question: 'How is BTC?', after: '0', state: 'lost', failure: null };

  test.each<[string, object, readonly object[], number]>([
    ['in a known conversation', { sessionId: 'a' }, [{}], 0],
    ['in one that is still to be found', { sessionId: null }, [{}], 1],
    ['unless another one is open', { sessionId: 'a' }, [{}, { id: 'b' }], 2],
    ['unless it was there before', { sessionId: 'a' }, [{ after: '2' }], 1],
  ])('in other words is the open one %s', (_, fields, changes, left) => {
    const turns = changes.map((change) => ({ ...turn, askedAt: Date.now(), ...change }));
    const view = { turns, notes: [], messages: [], ...fields } as unknown as ChatView;
    const { messages } = readMessages({ messages: [{ ...question, content: 'BTC' }, answer] });
    expect(withMessages(view, messages).turns).toHaveLength(left);
  });

  test('in other words is none that has been answered, however soon the next one followed', () => {
    const turns = [
      { ...turn, state: 'answered' },
      { ...turn, id: 'b', question: 'And ETH?' },
    ];
    const fields = { notes: [], messages: [], sessionId: 'a' };
    const view = { turns: turns.map((one) => ({ ...one, askedAt: Date.now() })), ...fields };
    const sent = [
      { ...question, content: 'BTC' },
      answer,
      { ...question, id: '3', content: 'ETH' },
    ];
    const { turns: left = [] } = withMessages(
      view as unknown as ChatView,
      readMessages({ messages: sent }).messages,
    );
    expect(left.map(({ id }) => id)).toContain('b');
  });

  test.each<[string, object[], object, number]>([
    ['is looked for until its answer is there', [question], {}, 1],
    ['has its answer', [question, answer], {}, 0],
    ['has none in what a tool says', [question, { ...answer, role: 4 }], {}, 1],
    ['is not looked for hours later', [question], { askedAt: Date.now() - 3_600_000 }, 0],
    ['can be asked again', [question], { state: 'failed', failure: { isFinal: false } }, 1],
  ])('%s', (_, sent, fields, left) => {
    const own = { ...turn, askedAt: Date.now(), ...fields } as Turn;
    const view = { turns: [own], notes: [], messages: [] } as unknown as ChatView;
    const { messages } = readMessages({ messages: sent });
    expect(withMessages(view, messages).turns).toHaveLength(left);
  });
});

test('only the analysis that has opened an empty page says that it is the first step', () => {
  const turn = { question: 'Plans', analysis: 'BAD_HABIT_ANALYSIS', state: 'asked', after: '5' };
  const turns = ['a', 'b'].map((id, askedAt) => ({ ...turn, id, askedAt, isByItself: true }));
  const view = { messages: [], turns, notes: [], sessionId: 'a', hiddenUpTo: '5' };
  const items = chatItems(view as unknown as ChatView);
  expect(items.map((item) => item.kind === 'thinking' && item.work.isFresh)).toEqual([true, false]);
});
