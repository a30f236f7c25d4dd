/*
 * Shows the paged list of questions and handles deleting them. Cards only report the wish to
 * delete; this component asks for confirmation, sends the request and reloads the list, so no row
 * is removed locally. If there are no questions, a button leads to the form through `onAsk`.
 */
import { usePagedList } from '@/data/paging';
import { failureMessageOf, responseIsSuccess } from '@/net/http';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import { EmptyState } from '@/ui-kit/EmptyState/EmptyState';
import { showLoading } from '@/ui-kit/LoadingOverlay/showLoading';
import { createStillHereCheck } from '@/ui-kit/overlays/createStillHereCheck';
import { PagedRefreshList } from '@/ui-kit/PagedRefreshList/PagedRefreshList';
import { CardListSkeleton } from '@/ui-kit/Skeleton/CardListSkeleton';
import { showToast } from '@/ui-kit/Toast/showToast';
import { deleteQuestion, type Question, questionsQuery } from '../queries';
import { QuestionCard } from './QuestionCard';

/** Lists the user's questions, the latest first. */
export function QuestionList({ onAsk }: { readonly onAsk: () => void }) {
  const t = useText();
  const questions = usePagedList(questionsQuery);
  const remove = async ({ id }: Question) => {
    const isConfirmed = await confirm({
      message: t('mine_personalFeedbackSuggestionIssueDeleteAlertContent'),
      confirmText: t('mine_delete'),
      cancelText: t('common_cancel'),
      buttonLayout: 'horizontal',
    });
    // Nothing has been sent up to here, so cancelling leaves no trace.
    if (!isConfirmed) return;
    // Created after the dialog and before the request, so that it covers the time spent waiting
    // for the answer.
    const isStillHere = createStillHereCheck();
    // `showLoading()` runs right away, as soon as the request has started. The function it returns
    // is what `finally` calls at the end, whether the request succeeds or fails.
    const response = await deleteQuestion(id).finally(showLoading());
    // The message is shown only if the user is still here, while the list reloads in either case.
    if (!responseIsSuccess(response) && isStillHere()) showToast(failureMessageOf(response));
    // The question may have been deleted even if the response is missing.
    await questions.refresh();
  };
  return (
    <PagedRefreshList
      {...questions}
      rowHeight={140}
      header={<div className="h-3" />}
      loading={<CardListSkeleton />}
      empty={
        <EmptyState
          className="py-16"
          text={t('support_noQuestions')}
          action={
            <Button
              kind="tonal"
              size="small"
              fit="loose"
              label={t('mine_personalFeedbackSuggestionAsk')}
              onClick={onAsk}
            />
          }
        />
      }
      renderItem={(question) => (
        <QuestionCard question={question} onDelete={() => void remove(question)} />
      )}
    />
  );
}
