/*
 * Builds the two requests that send something to support: a new question and a further message in
 * an existing one. Each action joins the request body with a key, by which the forms know that
 * sending is under way, and with a look-up that searches the loaded records for the same values.
 */
import type { AttachedPhoto } from '@/data/photos';
import { deviceTime } from '@/data/security';
import type { Action } from '@/data/sending';
import { anything } from '@/lib/read';
import type { QuestionType } from './queries';
import { questionLookUp, questionReplyLookUp } from './question.lookUp';

interface NewQuestion {
  readonly type: QuestionType;
  readonly description: string;
  readonly photos: readonly AttachedPhoto[];
}

export const QUESTION_ACTION_KEY = 'question';
/**
 * Contains the ID, so sending to one question doesn't show as loading in the form of another: ID
 * 12 gives `question 12`.
 */
export const replyActionKey = (id: string) => `question ${id}`;

export const askQuestionAction = ({ type, description, photos }: NewQuestion): Action<unknown> => ({
  key: QUESTION_ACTION_KEY,
  path: '/spot/api/question/create_problem',
  body: {
    imageDataStrs: photos.map(({ name }) => name),
    rqDescribe: description,
    rqType: String(type.code),
    uaTime: deviceTime(),
  },
  read: anything,
  lookUp: questionLookUp({ type: type.code, description }),
});

export const replyToQuestionAction = (id: string, content: string): Action<unknown> => ({
  key: replyActionKey(id),
  path: '/spot/api/question/reply_create',
  body: { rqId: id, rqReplyContent: content, contentType: 1, uaTime: deviceTime() },
  read: anything,
  lookUp: questionReplyLookUp({ id, content }),
});
