/*
 * Keeps one query object for the question with the given id, and lets the body, the reply form and
 * the pull gesture all work on it. The form appears in the footer only once there is data, and
 * sending a reply refetches the query, so the conversation is redrawn from the new answer.
 */
import { useQuery } from '@tanstack/react-query';
import type { ScreenProps } from '@/navigation';
import { useText } from '@/texts';
import { LoadState } from '@/ui-kit/LoadState/LoadState';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { PullToRefresh } from '@/ui-kit/PullToRefresh/PullToRefresh';
import { CardListSkeleton } from '@/ui-kit/Skeleton/CardListSkeleton';
import { Conversation } from '../conversation/Conversation';
import { QuestionReplyForm } from '../conversation/QuestionReplyForm';
import { questionQuery } from '../queries';

/** Page for one question, with the conversation and a field for further messages. */
export function QuestionScreen({ id }: ScreenProps<'/personalFeedbackIssueDetails'>) {
  const t = useText();
  // A plain refetch resolves even when the request fails. The pull gesture therefore passes
  // throwOnError, which makes its promise reject; the refetch after a reply drops its result, and
  // a failure is then seen only in this query's state.
  const question = useQuery(questionQuery(id));
  return (
    <PageFrame
      bar={<NavigationBar title={t('mine_personalFeedbackIssueDetails')} />}
      footer={question.data && <QuestionReplyForm id={id} onSent={() => void question.refetch()} />}
      padding="none"
      scroll={false}
    >
      <PullToRefresh onRefresh={() => question.refetch({ throwOnError: true })}>
        <LoadState of={question} loading={<CardListSkeleton className="py-3" />}>
          {(details) => <Conversation details={details} />}
        </LoadState>
      </PullToRefresh>
    </PageFrame>
  );
}
