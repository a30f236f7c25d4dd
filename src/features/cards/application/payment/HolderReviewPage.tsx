import { useQuery } from '@tanstack/react-query';
import { useEffect, useEffectEvent } from 'react';
import { HOLDER_STATUS } from '@/lib/cards';
import { useText } from '@/texts';
import { BarLoadingIndicator } from '@/ui-kit/BarLoadingIndicator/BarLoadingIndicator';
import { Button } from '@/ui-kit/Button/Button';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { useBackHandler } from '@/ui-kit/overlays/useBackHandler';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { showToast } from '@/ui-kit/Toast/showToast';
import { openCardsPage } from '../../openCardsPage';
import { useReloadCards } from '../../useReloadCards';
import { holderReviewQuery } from '../queries';
import { showApplicationFailure, showApplicationSuccess } from './usePayForCard';

interface HolderReviewPageProps {
  /** Order number for `holderReviewQuery`. */
  readonly orderNo: string;
  /** Called when the card issuer has rejected the holder and the user has read the reason. */
  readonly onRefused: () => void;
}

/**
 * Shown after the payment, while the card issuer reviews the holder. The user can leave and find
 * the result in the list of cards. Going back doesn't lead to the payment, so that nothing is paid
 * twice.
 */
export function HolderReviewPage({ orderNo, onRefused }: HolderReviewPageProps) {
  const t = useText();
  const reload = useReloadCards();
  const { data, isError } = useQuery(holderReviewQuery(orderNo));
  useBackHandler(true, openCardsPage);

  const showReviewResult = useEffectEvent(async () => {
    void reload();
    // If the request has failed, the result is unknown. Don't report a rejection.
    const result = isError ? undefined : data;
    if (result?.holderStatus === HOLDER_STATUS.approved) return showApplicationSuccess();
    if (result?.holderStatus === HOLDER_STATUS.rejected) {
      await showApplicationFailure(
        [result.holderRejectReason, t('cards_moneyIsBack')].join('\n\n'),
      );
      return onRefused();
    }
    showToast(t('assets_holderInfoUnderReview'), 'info');
    openCardsPage();
  });
  const isFinished = isError || data?.ifPolling === false;
  useEffect(() => {
    if (isFinished) void showReviewResult();
  }, [isFinished]);

  return (
    <PageFrame
      bar={<NavigationBar title={t('assets_openCardApplyTitle')} onBack={openCardsPage} />}
      footer={<Button kind="outlined" label={t('cards_toOwnCards')} onClick={openCardsPage} />}
    >
      <div
        role="status"
        className="flex h-full flex-col items-center justify-center gap-5 text-center"
      >
        <BarLoadingIndicator size={40} />
        <h2 className="font-bold text-18">{t('assets_holderInfoUnderReview')}</h2>
        <p className="max-w-80 text-14 text-secondary">{t('cards_reviewGoesOn')}</p>
      </div>
    </PageFrame>
  );
}
