import { inLanguage, type ServerText } from '../../http/inLanguage';
import { badParameter, optionalText, textField } from '../../http/readBody';
import { type SignedInCall, StreamedResponse } from '../../http/route';
import type { Analysis } from './Adviser';
import { advisers } from './advisers';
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
import { findConversation } from './conversationRecords';
import { eventStream } from './eventStream';
import { ReplyStream } from './ReplyStream';

const MAX_QUESTION_LENGTH = 2000;
const MAX_TITLE_LENGTH = 40;
const THINKING_MS = 400;
const CHUNK_DELAY_MS = 25;

const REFUSAL: ServerText = {
  en: 'The assistant is busy. Please try again later',
  zh: 'AI 助手繁忙，请稍后再试',
};

interface Question {
  readonly text: string;
  readonly analysis: Analysis | null;
  /** Whether the app has sent the question automatically. */
  readonly isAutomatic: boolean;
}

function readQuestion({ body }: SignedInCall): Question {
  const text = textField(body, 'message').trim();
  if (!text || text.length > MAX_QUESTION_LENGTH) throw badParameter('message');
  const mode = textField(body, 'interactionMode');
  if (mode !== 'FREE_CHAT' && mode !== 'FEATURE') throw badParameter('interactionMode');
  const feature = mode === 'FEATURE' ? textField(body, 'feature') : null;
  if (feature !== null && !(feature in advisers)) throw badParameter('feature');
  return { text, analysis: feature as Analysis | null, isAutomatic: body.isSystemTrigger === true };
}

function conversationFor(call: SignedInCall, { text, analysis }: Question): Conversation {
  const { exchange, account, body } = call;
  const sessionId = optionalText(body, 'sessionId');
  if (sessionId) return findConversation(call, sessionId);
  const title = text.slice(0, MAX_TITLE_LENGTH);
  const conversation = newConversation(exchange, { title, isOfAnalysis: analysis !== null });
  conversationsOf(exchange, account).push(conversation);
  return conversation;
}

/** Streams the reply while it is written. The reply is stored even if the client disconnects. */
export function chat(call: SignedInCall): StreamedResponse {
  const { exchange } = call;
  const question = readQuestion(call);
  const conversation = conversationFor(call, question);
  if (!question.isAutomatic) {
    const { text: content, analysis } = question;
    addMessage(exchange, conversation, { ...QUESTION, content, analysis });
  }
  const { analysis } = question;
  const message = addMessage(exchange, conversation, { ...ANSWER, content: '', analysis });
  const stream = new ReplyStream();
  const turn = { call, question, conversation, message, stream };
  void writeReply(turn).finally(() => stream.end());
  const { omitsEmptyValues, assistant } = exchange.conditions;
  const { breaksAfter } = assistant;
  return new StreamedResponse('text/event-stream', () =>
    eventStream(stream.follow(), { breaksAfter, isSparse: omitsEmptyValues }),
  );
}

const QUESTION = { role: Role.user, status: Status.done } as const;
const ANSWER = { role: Role.assistant, status: Status.writing } as const;

interface Turn {
  readonly call: SignedInCall;
  readonly question: Question;
  readonly conversation: Conversation;
  readonly message: Message;
  readonly stream: ReplyStream;
}

async function writeReply(turn: Turn) {
  const { call, question, conversation, message, stream } = turn;
  const { exchange } = call;
  const { thinkingMs = THINKING_MS, refuses, silence } = exchange.conditions.assistant;
  const { sessionId } = conversation;
  stream.send('session', { sessionId });
  if (silence === 'hangs') return new Promise(() => {});
  stream.send('tool_start', { toolName: 'market_data', label: 'Market data' });
  await pause(call, thinkingMs);
  stream.send('tool_end', { toolName: 'market_data', success: true });
  if (refuses) {
    message.status = Status.failed;
    message.content = inLanguage(call, REFUSAL);
    return stream.send('error', { code: 50010, message: message.content });
  }
  if (silence !== 'ends') await (question.analysis ? writeAnalysis : writeAnswer)(turn);
  message.status = Status.done;
  conversation.changedAt = exchange.now();
  stream.send('done', { ctime: exchange.now() });
}

async function writeAnswer({ call, question, message, stream }: Turn) {
  const text = call.exchange.conditions.assistant.text ?? answerQuestion(call, question.text);
  stream.send('usage', { model: 'rules' });
  for (const content of text.match(/[\s\S]{1,12}/gu) ?? []) {
    await pause(call, CHUNK_DELAY_MS);
    message.content += content;
    stream.send('chunk', { content, ctime: call.exchange.now() });
  }
}

async function writeAnalysis({ call, question, conversation, message, stream }: Turn) {
  const { exchange, account } = call;
  const feature = question.analysis;
  if (!feature) return;
  const translate = (text: ServerText) => inLanguage(call, text);
  const { reply, card } = advisers[feature]({ exchange, account, translate });
  stream.send('stage', { stage: 'analysing', feature });
  const fields = Object.entries(card);
  for (const [name, value] of fields) {
    await pause(call, CHUNK_DELAY_MS);
    stream.send('structured_partial', { feature, path: [name], value });
  }
  message.content = `\`\`\`json\n${JSON.stringify(card)}\n\`\`\``;
  stream.send('structured', {
    sessionId: conversation.sessionId,
    type: 'structured',
    reply: translate(reply),
    feature,
    featureTitle: question.text,
    card,
    ctime: exchange.now(),
  });
}

const pause = ({ exchange }: SignedInCall, milliseconds: number) =>
  new Promise<void>((resolve) => exchange.clock.after(milliseconds, resolve));
