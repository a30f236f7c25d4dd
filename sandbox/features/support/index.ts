import { HOUR } from '@/lib/dates';
import { inLanguage } from '../../http/inLanguage';
import { badParameter, integerField, textField } from '../../http/readBody';
import { readPage } from '../../http/readPage';
import { refusals } from '../../http/refusals';
import { forSignedIn, type SignedInCall } from '../../http/route';
import type { SandboxFeature } from '../Feature';
import { photoRoutes, photosField, supportPhotoUrl } from './photos';
import {
  addFollowUp,
  addQuestion,
  type Question,
  questionsOf,
  scheduleAnswer,
  untranslatedText,
} from './questions';

const TYPES = [
  { code: 1, en: 'Deposits and withdrawals', zh: '充币与提币' },
  { code: 2, en: 'Spot trading', zh: '现货交易' },
  { code: 3, en: 'Futures', zh: '合约交易' },
  { code: 4, en: 'Account and security', zh: '账户与安全' },
  { code: 5, en: 'Suggestions', zh: '意见与建议' },
];

const STATES = [
  { en: 'Waiting for an answer', zh: '待回复' },
  { en: 'Answered', zh: '已回复' },
] as const;

const stateOf = ({ replies }: Question) => (replies.at(-1)?.isFromSupport ? 1 : 0);

const MAX_TEXT_LENGTH = 500;
const toSeconds = (time: number) => Math.floor(time / 1000);

function longTextField(body: Record<string, unknown>, name: string): string {
  const text = textField(body, name);
  if (text.length > MAX_TEXT_LENGTH) throw badParameter(name);
  return text;
}

const typeName = (call: SignedInCall, code: number) => {
  const type = TYPES.find((candidate) => candidate.code === code);
  return type ? inLanguage(call, type) : '';
};

function readQuestion({ exchange, account, body }: SignedInCall, field: string): Question {
  const id = integerField(body, field);
  const question = questionsOf(exchange, account).all.find((candidate) => candidate.id === id);
  if (!question) throw refusals.notFound();
  return question;
}

function create({ exchange, account, body }: SignedInCall) {
  textField(body, 'uaTime');
  const type = integerField(body, 'rqType');
  if (!TYPES.some(({ code }) => code === type)) throw badParameter('rqType');
  const question = addQuestion(exchange, account, {
    type,
    description: untranslatedText(longTextField(body, 'rqDescribe')),
    photos: photosField(exchange, account, body.imageDataStrs),
  });
  scheduleAnswer(exchange, account, question);
  return null;
}

function list(call: SignedInCall) {
  const page = readPage(call.body, { firstPage: 0 });
  const { all } = questionsOf(call.exchange, call.account);
  return {
    count: all.length,
    pageSize: page.size,
    rqInfoList: page.of(all).map((question) => ({
      id: question.id,
      rqType: question.type,
      rqTypeText: typeName(call, question.type),
      rqStatus: stateOf(question),
      rqStatusText: inLanguage(call, STATES[stateOf(question)]),
      rqDescribe: inLanguage(call, question.description),
      ctime: toSeconds(question.time),
    })),
  };
}

function details(call: SignedInCall) {
  const question = readQuestion(call, 'id');
  const userId = Number(call.account.uid);
  return {
    rqInfo: {
      id: question.id,
      userId,
      rqTitle: '',
      rqDescribe: inLanguage(call, question.description),
      rqType: question.type,
      rqStatus: stateOf(question),
      ctime: toSeconds(question.time),
      mtime: toSeconds(question.changedAt),
      userName: call.account.nickName,
      rqTypeName: typeName(call, question.type),
      rqStatusName: inLanguage(call, STATES[stateOf(question)]),
      imageDataStrs: question.photos.map((photo) => supportPhotoUrl(call, photo)),
    },
    rqReplyList: question.replies.map(({ id, isFromSupport, content, time }) => ({
      id,
      rqId: question.id,
      userType: isFromSupport ? 1 : 2,
      userId: isFromSupport ? 0 : userId,
      replayContent: inLanguage(call, content),
      contentType: 1,
      ctime: toSeconds(time),
    })),
  };
}

function reply(call: SignedInCall) {
  const { exchange, account, body } = call;
  if (integerField(body, 'contentType') !== 1) throw badParameter('contentType');
  addFollowUp(exchange, account, readQuestion(call, 'rqId'), longTextField(body, 'rqReplyContent'));
  return null;
}

function remove(call: SignedInCall) {
  const question = readQuestion(call, 'id');
  const questions = questionsOf(call.exchange, call.account);
  questions.all = questions.all.filter((other) => other !== question);
  return null;
}

const QUESTIONS_PER_ACCOUNT = 75;

export const support: SandboxFeature = {
  routes: [
    forSignedIn('POST', '/spot/api/question/problem_tip_list', (call) => ({
      rqTypeList: TYPES.map(({ code }) => ({ code, value: typeName(call, code) })),
    })),
    forSignedIn('POST', '/spot/api/question/create_problem', create),
    forSignedIn('POST', '/spot/api/question/list_problem', list),
    forSignedIn('POST', '/spot/api/question/details_problem', details),
    forSignedIn('POST', '/spot/api/question/reply_create', reply),
    forSignedIn('POST', '/spot/api/question/delete_problem', remove),
    ...photoRoutes,
  ],
  scenarios: [
    {
      name: 'many questions',
      about: 'Adds three pages of support questions to every account.',
      begin(exchange) {
        for (const account of exchange.accounts.all()) {
          for (let number = QUESTIONS_PER_ACCOUNT; number > 0; number--) {
            const description = {
              en: `Question ${number}: when will my deposit arrive?`,
              zh: `问题 ${number}：我的充值什么时候到账？`,
            };
            const question = { type: (number % TYPES.length) + 1, description, photos: [] };
            addQuestion(exchange, account, question, exchange.now() - number * HOUR);
          }
        }
      },
    },
  ],
};
