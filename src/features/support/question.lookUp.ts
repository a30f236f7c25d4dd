import { lookUp } from '@/data/sending';
import { SECOND } from '@/lib/dates';
import { push } from '@/navigation';
import { l10nTranslate } from '@/texts';
import { fetchQuestion, fetchQuestions, isFromSupport } from './queries';

/** The exchange counts in whole seconds. */
const isSince = (since: number, { ctime }: { readonly ctime: number }) => ctime * SECOND >= since;

const title = () => l10nTranslate('sending_question');
const openRecords = () => push('/personalFeedback');

export const findQuestion = lookUp('question', {
  title,
  openRecords,
  find: async (
    { type, description }: { readonly type: number; readonly description: string },
    since,
  ) =>
    (await fetchQuestions())
      .filter((one) => one.rqType === type && one.rqDescribe === description)
      .filter((one) => isSince(since, one))
      .map(({ id }) => String(id)),
});

export const findFurtherQuestion = lookUp('furtherQuestion', {
  title,
  openRecords,
  async find({ id, content }: { readonly id: number; readonly content: string }, since) {
    const { rqReplyList } = await fetchQuestion(id);
    return rqReplyList
      .filter((reply) => !isFromSupport(reply) && reply.replayContent === content)
      .filter((reply) => isSince(since, reply))
      .map((reply) => String(reply.id));
  },
});
