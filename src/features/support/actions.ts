import { uaTime } from '@/data/security';
import type { Action } from '@/data/sending';
import { anything } from '@/lib/read';
import {
  fetchQuestion,
  fetchQuestions,
  isFromSupport,
  type QuestionType,
  type UploadedPhoto,
} from './queries';

const SECOND = 1000;

interface Asked {
  readonly type: QuestionType;
  readonly description: string;
  readonly photos: readonly UploadedPhoto[];
}

/** The exchange counts in whole seconds. */
const isSince = (since: number, { ctime }: { readonly ctime: number }) =>
  (ctime + 1) * SECOND > since;

/** After a lost answer the list says whether the question is there. */
export const askQuestion = ({ type, description, photos }: Asked): Action<unknown> => ({
  key: 'question',
  path: '/spot/api/question/create_problem',
  body: {
    imageDataStrs: photos.map(({ filenameStr }) => filenameStr),
    rqDescribe: description,
    rqType: String(type.code),
    uaTime: uaTime(),
  },
  read: anything,
  alike: `${type.code} ${description}`,
  find: async (since) =>
    (await fetchQuestions())
      .filter((one) => one.rqType === type.code && one.rqDescribe === description)
      .filter((one) => isSince(since, one))
      .map(({ id }) => String(id)),
});

export const askFurther = (id: number, content: string): Action<unknown> => ({
  key: `question ${id}`,
  path: '/spot/api/question/reply_create',
  body: { rqId: String(id), rqReplyContent: content, contentType: 1, uaTime: uaTime() },
  read: anything,
  alike: `${id} ${content}`,
  find: async (since) => {
    const { rqReplyList } = await fetchQuestion(id);
    return rqReplyList
      .filter((reply) => !isFromSupport(reply) && reply.replayContent === content)
      .filter((reply) => isSince(since, reply))
      .map((reply) => String(reply.id));
  },
});
