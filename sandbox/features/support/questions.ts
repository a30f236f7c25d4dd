import type { Account } from '../../accounts';
import type { Exchange } from '../../Exchange';
import type { ServerText } from '../../http/inLanguage';
import { addInboxMessage } from '../messages/messages';
import { defineAccountState, defineExchangeState } from '../state';
import type { UploadedPhoto } from './photos';

interface Reply {
  readonly id: number;
  readonly isFromSupport: boolean;
  readonly content: ServerText;
  readonly time: number;
}

export interface Question {
  readonly id: number;
  readonly type: number;
  readonly description: ServerText;
  readonly photos: readonly UploadedPhoto[];
  readonly time: number;
  changedAt: number;
  replies: readonly Reply[];
}

/** Newest first. */
export const questionsOf = defineAccountState('questions', () => ({
  all: [] as readonly Question[],
}));

const lastId = defineExchangeState('last question', () => ({ id: 1_023 }));
const nextId = (exchange: Exchange) => {
  lastId(exchange).id += 1;
  return lastId(exchange).id;
};

const ANSWER_DELAY_MS = 8_000;

const ANSWERS: readonly [ServerText, ServerText] = [
  {
    en: 'Thank you for writing to us. We have looked into it: everything is in order with your account. Please update the app and try once more; if it happens again, tell us when.',
    zh: '您好，感谢您的反馈。我们已核查，您的账户状态正常。请更新到最新版本后重试；如再次出现，请告知具体时间。',
  },
  {
    en: 'Thank you, we have passed this on. You will hear from us here.',
    zh: '收到，我们已转交相关同事处理，结果会在这里回复您。',
  },
];

function answerQuestion(exchange: Exchange, account: Account, question: Question) {
  const isFirst = !question.replies.some(({ isFromSupport }) => isFromSupport);
  addReply(exchange, question, { content: ANSWERS[isFirst ? 0 : 1], isFromSupport: true });
  addInboxMessage(exchange, account, 'system', {
    en: `<p>The support has answered your question ${question.id}. <a href="tembix://feedback?${question.id}">Read the answer</a></p>`,
    zh: `<p>客服已回复您的问题 ${question.id}，<a href="tembix://feedback?${question.id}">查看回复</a></p>`,
  });
}

function addReply(
  exchange: Exchange,
  question: Question,
  reply: Pick<Reply, 'content' | 'isFromSupport'>,
) {
  const time = exchange.now();
  question.replies = [...question.replies, { ...reply, id: nextId(exchange), time }];
  question.changedAt = time;
}

export const untranslatedText = (text: string): ServerText => ({ en: text, zh: text });

type NewQuestion = Pick<Question, 'type' | 'description' | 'photos'>;

export function addQuestion(
  exchange: Exchange,
  account: Account,
  newQuestion: NewQuestion,
  time = exchange.now(),
) {
  const question = { ...newQuestion, id: nextId(exchange), time, changedAt: time, replies: [] };
  const questions = questionsOf(exchange, account);
  questions.all = [question, ...questions.all];
  return question;
}

/** Answers the question after `ANSWER_DELAY_MS`, unless the user has deleted it by then. */
export function scheduleAnswer(exchange: Exchange, account: Account, question: Question) {
  exchange.clock.after(ANSWER_DELAY_MS, () => {
    if (questionsOf(exchange, account).all.includes(question))
      answerQuestion(exchange, account, question);
  });
}

export function addFollowUp(
  exchange: Exchange,
  account: Account,
  question: Question,
  text: string,
) {
  addReply(exchange, question, { content: untranslatedText(text), isFromSupport: false });
  scheduleAnswer(exchange, account, question);
}
