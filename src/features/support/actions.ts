import type { AttachedPhoto } from '@/data/photos';
import { uaTime } from '@/data/security';
import type { Action } from '@/data/sending';
import { anything } from '@/lib/read';
import type { QuestionType } from './queries';
import { findFurtherQuestion, findQuestion } from './question.lookUp';

interface Asked {
  readonly type: QuestionType;
  readonly description: string;
  readonly photos: readonly AttachedPhoto[];
}

export const QUESTION = 'question';
export const furtherKey = (id: string) => `question ${id}`;

export const askQuestion = ({ type, description, photos }: Asked): Action<unknown> => ({
  key: QUESTION,
  path: '/spot/api/question/create_problem',
  body: {
    imageDataStrs: photos.map(({ name }) => name),
    rqDescribe: description,
    rqType: String(type.code),
    uaTime: uaTime(),
  },
  read: anything,
  find: findQuestion({ type: type.code, description }),
});

export const askFurther = (id: string, content: string): Action<unknown> => ({
  key: furtherKey(id),
  path: '/spot/api/question/reply_create',
  body: { rqId: id, rqReplyContent: content, contentType: 1, uaTime: uaTime() },
  read: anything,
  find: findFurtherQuestion({ id, content }),
});
