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
import { useReloadCards } from '../../reloadCards';
import { showCards } from '../../showCards';
import { creationQuery } from '../queries';
import { tellFailure, tellSuccess } from './useOpening';

interface ReviewProps {
  readonly order: string;
  /** The exchange has refused, and the user knows why. */
  readonly onRefused: () => void;
}

/**
 * The money has left, and the issuer looks at the holder. Whoever doesn't want to wait for that
 * follows it among their cards; nothing can be paid once more here.
 */
export function Review({ order, onRefused }: ReviewProps) {
  const t = useText();
  const reload = useReloadCards();
  const { data, isError } = useQuery(creationQuery(order));
  useBackHandler(true, showCards);

  const end = useEffectEvent(async () => {
    void reload();
    // Without an answer nobody has refused anything.
    const result = isError ? undefined : data;
    if (result?.holderStatus === HOLDER_STATUS.approved) return tellSuccess();
    if (result?.holderStatus === HOLDER_STATUS.rejected) {
      await tellFailure([result.holderRejectReason, t('cards_moneyIsBack')].join('\n\n'));
      return onRefused();
    }
    showToast(t('assets_holderInfoUnderReview'), 'info');
    showCards();
  });
  const isOver = isError || data?.ifPolling === false;
  useEffect(() => {
    if (isOver) void end();
  }, [isOver]);

  return (
    <PageFrame
      bar={<NavigationBar title={t('assets_openCardApplyTitle')} onBack={showCards} />}
      footer={<Button kind="outlined" label={t('cards_toOwnCards')} onClick={showCards} />}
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
