/*
 * Shows one question with its messages: first a card with the question itself and its photos, then
 * a bubble for each reply in the order of the received list. Nothing is loaded or sorted here,
 * everything comes from the `details` passed in. Text typed by people stands in `bdi`, so its
 * writing direction can't disturb the text around it, and keeps its line breaks.
 */
import { formatSlashedDate } from '@/lib/dates';
import { useText } from '@/texts';
import { Card } from '@/ui-kit/Card/Card';
import { LabelledValue } from '@/ui-kit/LabelledValue/LabelledValue';
import { isFromSupport, type QuestionDetails, type Reply } from '../queries';

/**
 * The photo section is left out when the question has no photos. A reply without an ID takes its
 * index as the key, since several empty IDs would otherwise collide: the third reply then gets key
 * 2.
 */
export function Conversation({ details }: { readonly details: QuestionDetails }) {
  const t = useText();
  const { rqInfo: question, rqReplyList: replies } = details;
  return (
    <div className="space-y-3 px-4 py-3">
      <Card className="space-y-3 p-4">
        <h2 className="font-semibold text-16">{question.rqTypeName}</h2>
        <LabelledValue
          label={t('mine_personalFeedbackSuggestionIssuePostTime')}
          value={formatSlashedDate(question.ctime)}
        />
        <LabelledValue
          label={t('mine_personalFeedbackSuggestionIssueNumber', { id: '' })}
          value={question.id}
        />
        <LabelledValue label={t('mine_state')} value={question.rqStatusName} wraps />
        <div className="text-12 text-secondary">
          {t('mine_personalFeedbackIssueDetailsDescription')}
          <p className="wrap-anywhere mt-1 whitespace-pre-wrap text-14 text-primary">
            <bdi>{question.rqDescribe}</bdi>
          </p>
        </div>
        {question.imageDataStrs.length > 0 && <Photos urls={question.imageDataStrs} />}
      </Card>
      {replies.map((reply, index) => (
        <ReplyBubble key={reply.id || index} reply={reply} />
      ))}
    </div>
  );
}

/** Uses `img` instead of `Picture`, which caches images: these URLs expire after a short time. */
function Photos({ urls }: { readonly urls: readonly string[] }) {
  // The photos keep their size and the row scrolls sideways if they don't fit. The empty `alt`
  // marks them as decorative for screen readers.
  const t = useText();
  return (
    <div className="text-12 text-secondary">
      {t('mine_personalFeedbackIssueDetailsAttachment')}
      <ul className="mt-1.5 flex gap-2.75 overflow-x-auto">
        {urls.map((url) => (
          <li key={url} className="shrink-0">
            <img src={url} alt="" className="size-18.5 rounded-lg bg-fill object-cover" />
          </li>
        ))}
      </ul>
    </div>
  );
}

/** Replies from support are aligned to the start, messages of the user to the end. */
function ReplyBubble({ reply }: { readonly reply: Reply }) {
  const t = useText();
  // Decides the side, the heading and the background together, so they have to change together.
  // The paddings are logical ones and swap sides in right-to-left languages, while the date is
  // fixed to `ltr` to keep the order of its parts.
  const isSupportReply = isFromSupport(reply);
  return (
    <section className={isSupportReply ? 'pe-8' : 'ps-8'}>
      <h3
        className={`mb-1 flex items-baseline gap-2 text-12 text-secondary ${isSupportReply ? '' : 'flex-row-reverse'}`}
      >
        {t(
          isSupportReply
            ? 'mine_personalFeedbackIssueDetailsPostReply'
            : 'mine_personalFeedbackIssueDetailsMyQuestion',
        )}
        <time dir="ltr" className="text-11 text-tertiary tabular-nums">
          {formatSlashedDate(reply.ctime)}
        </time>
      </h3>
      <p
        className={`wrap-anywhere whitespace-pre-wrap rounded-xl p-3 text-14 ${isSupportReply ? 'bg-surface' : 'bg-highlight'}`}
      >
        <bdi>{reply.replayContent}</bdi>
      </p>
    </section>
  );
}
