import { useQuery } from '@tanstack/react-query';
import { keyInList } from '@/lib/read';
import { useReloadVisibleData } from '@/net/http';
import { useText } from '@/texts';
import { LoadState } from '@/ui-kit/LoadState/LoadState';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { PullToRefresh } from '@/ui-kit/PullToRefresh/PullToRefresh';
import { RowListSkeleton } from '@/ui-kit/Skeleton/RowListSkeleton';
import { questionsQuery } from '../bannersAndQuestions';
import { Question } from '../questions/Question';

/** Frequently asked questions about earn products. */
export function FaqScreen() {
  const t = useText();
  const questions = useQuery(questionsQuery);
  return (
    <PageFrame padding="none" scroll={false} bar={<NavigationBar title={t('assets_faqTitle')} />}>
      <PullToRefresh onRefresh={useReloadVisibleData()}>
        <LoadState of={questions} loading={<RowListSkeleton />}>
          {(list) => (
            <div className="space-y-3 px-4 py-3">
              {list.map((question, place) => (
                <Question
                  key={keyInList(question.id, place)}
                  question={question}
                  startsOpen={place === 0}
                />
              ))}
            </div>
          )}
        </LoadState>
      </PullToRefresh>
    </PageFrame>
  );
}
