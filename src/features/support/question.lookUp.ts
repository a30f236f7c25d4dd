/*
 * Finds out whether a question or reply has arrived, by searching the records on the server for
 * it. Both look-ups compare the content exactly, then the creation time, and return identifiers of
 * all matches.
 */
import { defineLookUp, isCreatedWithin } from '@/data/sending';
import { push } from '@/navigation';
import { l10nTranslate } from '@/texts';
import { fetchQuestion, fetchQuestions, isFromSupport } from './queries';

const title = () => l10nTranslate('sending_question');
const openRecords = () => push('/personalFeedback');

export const questionLookUp = defineLookUp('question', {
  title,
  openRecords,
  // Type and description both have to match. A question without an ID is represented by its place,
  // so place 3 gives `3`.
  find: async (
    { type, description }: { readonly type: number; readonly description: string },
    time,
  ) =>
    (await fetchQuestions())
      .filter((question) => question.rqType === type && question.rqDescribe === description)
      .filter((question) => isCreatedWithin(time, question.ctime))
      .map(({ id, place }) => id || String(place)),
});

export const questionReplyLookUp = defineLookUp('furtherQuestion', {
  title,
  openRecords,
  // Messages from support are excluded, since one could repeat the same text.
  async find({ id, content }: { readonly id: string; readonly content: string }, time) {
    const { rqReplyList } = await fetchQuestion(id);
    return rqReplyList
      .filter((reply) => !isFromSupport(reply) && reply.replayContent === content)
      .filter((reply) => isCreatedWithin(time, reply.ctime))
      .map(({ id: replyId, ctime }) => replyId || String(ctime));
  },
});
