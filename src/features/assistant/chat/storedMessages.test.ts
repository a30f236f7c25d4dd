import { beforeAll, describe, expect, test } from 'vitest';
import { initKvStore } from '@/platform/storage';
import { cardKey, readStoredCard } from '../cards/makeCard';
import type { ChatState, Turn } from './ChatState';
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
])('reads the time %j', (value) => expect(readTime(value)).toBe(TIME));

test.each([[null], [''], ['soon'], [undefined]])('returns null for the invalid time %j', (value) =>
  expect(readTime(value)).toBeNull(),
);

const source = {
  analysis: 'REBALANCING_ALGORITHM',
  sessionId: 'a',
  writtenAt: TIME,
  reply: '',
} as const;

test('gives a card the same key for any order of its fields, and another key in another conversation', () => {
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
])('reads the stored result %j', (text) =>
  expect(readStoredCard(text, source)?.content).toEqual({ positions: [1] }),
);

test.each([
  ['plain JSON', '%'],
  ['JSON in a code block', '```json\n%\n```'],
])('keeps a code block within a stored result that is %s', (_, frame) => {
  const content = { items: [{ analysis_logic: '```\nRSI 30\n```' }] };
  const text = frame.replace('%', JSON.stringify(content, null, 1));
  expect(readStoredCard(text, source)?.content).toEqual(content);
});

test.each([['Sorry'], ['7'], ['{"positions":']])('rejects %j as a stored result', (text) =>
  expect(readStoredCard(text, source)).toBeNull(),
);

test.each(['BAD_HABIT_ANALYSIS', 'ACCOUNT_HEALTH_SCAN'] as const)(
  'rejects an array as a result of %s, instead of reporting that all is well',
  (analysis) => expect(readStoredCard('[1]', { ...source, analysis })).toBeNull(),
);

test.each<[string, object, MessageStatus, string]>([
  ['a plan', { items: [{ symbol: 'BTCUSDT' }] }, 'done', 'card'],
  ['a failed plan', { items: [{ symbol: 'BTCUSDT' }] }, 'failed', 'failure'],
  ['an empty plan', { items: [] }, 'failed', 'card'],
])('shows %s (content %j, status %s) as a %s', (_, content, status, kind) => {
  const message = {
    id: '1',
    isFromUser: false,
    isFromAssistant: true,
    writtenAt: TIME,
    status,
    content: JSON.stringify(content),
    analysis: 'RECOMMENDED_TRADING_PLAN_GENERATION',
  } as const;
  const chat = { messages: [message], turns: [], notes: [], sessionId: 'a', hiddenUpTo: '0' };
  const [item] = chatItems(chat as unknown as ChatState);
  expect(item?.kind).toBe(kind);
  // A failed plan must not show its trades, and an empty plan must not look like a failure.
  expect(JSON.stringify(item)).not.toContain(kind === 'failure' ? 'BTCUSDT' : 'failure');
});

test.each([
  ['The market is closed.', 'answer'],
  ['{"has_high_risk":false}', undefined],
  ['```json\n[1]\n```', undefined],
])('shows text from a tool, but not its data: %s', (content, kind) => {
  const { messages } = readMessages({
    messages: [{ id: 1, role: 4, content, featureType: 'ACCOUNT_HEALTH_SCAN' }],
  });
  const chat = { messages, turns: [], notes: [], sessionId: 'a', hiddenUpTo: '0' };
  expect(chatItems(chat as unknown as ChatState)[0]?.kind).toBe(kind);
});

test('hides stored messages without text, unless the answer has failed or is being written', () => {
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
  const chat = { messages, turns: [], notes: [], sessionId: 'a', hiddenUpTo: '0' };
  const kinds = chatItems(chat as unknown as ChatState).map(({ kind }) => kind);
  // In the order of the response, although most messages have no ID.
  expect(kinds).toEqual(['question', 'failure', 'thinking']);
});

describe('a stored question', () => {
  const question = { id: '1', role: 1, content: 'How is BTC?' };
  const answer = { id: '2', role: 2, content: 'It rises.' };
  const turn = { id: 'a', question: 'How is BTC?', after: '0', state: 'lost', failure: null };

  test.each<[string, object, readonly object[], number]>([
    ['is matched with the only pending question', { sessionId: 'a' }, [{}], 0],
    ['is not matched while the conversation is unknown', { sessionId: null }, [{}], 1],
    ['is not matched if several questions are pending', { sessionId: 'a' }, [{}, { id: 'b' }], 2],
    [
      'is not matched if it is older than the pending question',
      { sessionId: 'a' },
      [{ after: '2' }],
      1,
    ],
  ])('with different wording %s', (_, fields, changes, remaining) => {
    const turns = changes.map((change) => ({ ...turn, askedAt: Date.now(), ...change }));
    const chat = { turns, notes: [], messages: [], ...fields } as unknown as ChatState;
    const { messages } = readMessages({ messages: [{ ...question, content: 'BTC' }, answer] });
    expect(withMessages(chat, messages).turns).toHaveLength(remaining);
  });

  test('with different wording is not confused with an answered question right before it', () => {
    const turns = [
      { ...turn, state: 'answered' },
      { ...turn, id: 'b', question: 'And ETH?' },
    ];
    const fields = { notes: [], messages: [], sessionId: 'a' };
    const chat = {
      turns: turns.map((lostOrAnswered) => ({ ...lostOrAnswered, askedAt: Date.now() })),
      ...fields,
    };
    const storedMessages = [
      { ...question, content: 'BTC' },
      answer,
      { ...question, id: '3', content: 'ETH' },
    ];
    const { turns: remaining = [] } = withMessages(
      chat as unknown as ChatState,
      readMessages({ messages: storedMessages }).messages,
    );
    expect(remaining.map(({ id }) => id)).toContain('b');
  });

  test.each<[string, object[], object, number]>([
    ['stays pending until its answer is stored', [question], {}, 1],
    ['is no longer pending once its answer is stored', [question, answer], {}, 0],
    ['stays pending if only a tool has responded', [question, { ...answer, role: 4 }], {}, 1],
    ['is no longer pending after an hour', [question], { askedAt: Date.now() - 3_600_000 }, 0],
    [
      'stays available for another attempt if it has failed',
      [question],
      { state: 'failed', failure: { isFinal: false } },
      1,
    ],
  ])('%s', (_, storedMessages, fields, remaining) => {
    const pendingTurn = { ...turn, askedAt: Date.now(), ...fields } as Turn;
    const chat = { turns: [pendingTurn], notes: [], messages: [] } as unknown as ChatState;
    const { messages } = readMessages({ messages: storedMessages });
    expect(withMessages(chat, messages).turns).toHaveLength(remaining);
  });
});

test('shows the introductory text only for the first analysis on an empty chat', () => {
  const turn = { question: 'Plans', analysis: 'BAD_HABIT_ANALYSIS', state: 'asked', after: '5' };
  const turns = ['a', 'b'].map((id, askedAt) => ({ ...turn, id, askedAt, isByItself: true }));
  const chat = { messages: [], turns, notes: [], sessionId: 'a', hiddenUpTo: '5' };
  const items = chatItems(chat as unknown as ChatState);
  expect(items.map((item) => item.kind === 'thinking' && item.work.isFirstAnalysis)).toEqual([
    true,
    false,
  ]);
});
