import { inLanguage, type ServerText } from '../../http/inLanguage';
import { badParameter, optionalText, textField } from '../../http/readBody';
import { type SignedInCall, StreamedResponse } from '../../http/route';
import type { Analysis } from './Adviser';
import { advisers } from './advice';
import { answerQuestion } from './answers';
import {
  addMessage,
  type Conversation,
  conversationsOf,
  type Message,
  newConversation,
  Role,
  Status,
} from './Conversation';
import { eventStream } from './eventStream';
import { ReplyStream } from './ReplyStream';
import { findConversation } from './records';

const LONGEST_QUESTION = 2000;
const LONGEST_TITLE = 40;
const THINKING_MS = 400;
const PACE_MS = 25;

const REFUSAL: ServerText = {
  en: 'The assistant is busy. Please try again later',
  zh: 'AI 助手繁忙，请稍后再试',
};

interface Question {
  readonly text: string;
  readonly analysis: Analysis | null;
  /** Whether the app has sent the question automatically. */
  readonly isByItself: boolean;
}

function readQuestion({ body }: SignedInCall): Question {
  const text = textField(body, 'message').trim();
  if (!text || text.length > LONGEST_QUESTION) throw badParameter('message');
  const mode = textField(body, 'interactionMode');
  if (mode !== 'FREE_CHAT' && mode !== 'FEATURE') throw badParameter('interactionMode');
  const feature = mode === 'FEATURE' ? textField(body, 'feature') : null;
  if (feature !== null && !(feature in advisers)) throw badParameter('feature');
  return { text, analysis: feature as Analysis | null, isByItself: body.isSystemTrigger === true };
}

function conversationFor(call: SignedInCall, { text, analysis }: Question): Conversation {
  const { exchange, account, body } = call;
  const sessionId = optionalText(body, 'sessionId');
  if (sessionId) return findConversation(call, sessionId);
  const title = text.slice(0, LONGEST_TITLE);
  const conversation = newConversation(exchange, { title, isOfAnalysis: analysis !== null });
  conversationsOf(exchange, account).push(conversation);
  return conversation;
}

/** Streams the reply while it is written. The reply is stored even if the client disconnects. */
export function chat(call: SignedInCall): StreamedResponse {
  const { exchange } = call;
  const question = readQuestion(call);
  const conversation = conversationFor(call, question);
  if (!question.isByItself) {
    const { text: content, analysis } = question;
    addMessage(exchange, conversation, { ...QUESTION, content, analysis });
  }
  const { analysis } = question;
  const message = addMessage(exchange, conversation, { ...ANSWER, content: '', analysis });
  const writing = new ReplyStream();
  const turn = { call, question, conversation, message, writing };
  void write(turn).finally(() => writing.end());
  const { sparseAnswers: saysLess, assistant } = exchange.conditions;
  const { breaksAfter } = assistant;
  return new StreamedResponse('text/event-stream', () =>
    eventStream(writing.follow(), { breaksAfter, saysLess }),
  );
}

const QUESTION = { role: Role.user, status: Status.done } as const;
const ANSWER = { role: Role.assistant, status: Status.writing } as const;

interface Turn {
  readonly call: SignedInCall;
  readonly question: Question;
  readonly conversation: Conversation;
  readonly message: Message;
  readonly writing: ReplyStream;
}

async function write(turn: Turn) {
  const { call, question, conversation, message, writing } = turn;
  const { exchange } = call;
  const { thinkingMs = THINKING_MS, refuses, silence } = exchange.conditions.assistant;
  const { sessionId } = conversation;
  writing.tell('session', { sessionId });
  if (silence === 'hangs') return new Promise(() => {});
  writing.tell('tool_start', { toolName: 'market_data', label: 'Market data' });
  await pause(call, thinkingMs);
  writing.tell('tool_end', { toolName: 'market_data', success: true });
  if (refuses) {
    message.status = Status.failed;
    message.content = inLanguage(call, REFUSAL);
    return writing.tell('error', { code: 50010, message: message.content });
  }
  if (silence !== 'ends') await (question.analysis ? advise : answer)(turn);
  message.status = Status.done;
  conversation.changedAt = exchange.now();
  writing.tell('done', { ctime: exchange.now() });
}

async function answer({ call, question, message, writing }: Turn) {
  const text = call.exchange.conditions.assistant.text ?? answerQuestion(call, question.text);
  writing.tell('usage', { model: 'rules' });
  for (const content of text.match(/[\s\S]{1,12}/gu) ?? []) {
    await pause(call, PACE_MS);
    message.content += content;
    writing.tell('chunk', { content, ctime: call.exchange.now() });
  }
}

async function advise({ call, question, conversation, message, writing }: Turn) {
  const { exchange, account } = call;
  const feature = question.analysis;
  if (!feature) return;
  const say = (text: ServerText) => inLanguage(call, text);
  const { reply, card } = advisers[feature]({ exchange, account, write: say });
  writing.tell('stage', { stage: 'analysing', feature });
  const parts = Object.entries(card);
  for (const [name, value] of parts) {
    await pause(call, PACE_MS);
    writing.tell('structured_partial', { feature, path: [name], value });
  }
  message.content = `\`\`\`json\n${JSON.stringify(card)}\n\`\`\``;
  writing.tell('structured', {
    sessionId: conversation.sessionId,
    type: 'structured',
    reply: say(reply),
    feature,
    featureTitle: question.text,
    card,
    ctime: exchange.now(),
  });
}

const pause = ({ exchange }: SignedInCall, milliseconds: number) =>
  new Promise<void>((resolve) => exchange.clock.after(milliseconds, resolve));
