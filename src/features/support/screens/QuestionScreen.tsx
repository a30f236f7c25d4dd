import { useQuery } from '@tanstack/react-query';
import type { PageArguments } from '@/navigation';
import { useText } from '@/texts';
import { LoadState } from '@/ui-kit/LoadState/LoadState';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { PullToRefresh } from '@/ui-kit/PullToRefresh/PullToRefresh';
import { CardListSkeleton } from '@/ui-kit/Skeleton/CardListSkeleton';
import { Conversation } from '../conversation/Conversation';
import { FurtherQuestion } from '../conversation/FurtherQuestion';
import { questionQuery } from '../queries';

/** One question with all that has been said since, and room to say more. */
export function QuestionScreen({ id }: PageArguments<'/personalFeedbackIssueDetails'>) {
  const t = useText();
  const question = useQuery(questionQuery(id));
  return (
    <PageFrame
      bar={<NavigationBar title={t('mine_personalFeedbackIssueDetails')} />}
      footer={question.data && <FurtherQuestion id={id} onSent={() => void question.refetch()} />}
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
