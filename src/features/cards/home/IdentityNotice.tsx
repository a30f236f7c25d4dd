import { TriangleAlert } from 'lucide-react';
import { push } from '@/navigation';
import { useText } from '@/texts';
import { EndArrow, Icon } from '@/ui-kit/Icon';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { TourCard } from '@/ui-kit/Tour/TourCard';
import { TourStep } from '@/ui-kit/Tour/TourStep';
import { CARD_TOUR } from '@/views/cards';
import { useIdentityCheck } from './useIdentityCheck';

/**
 * Link to the identity verification, which is required for a card. Shown only to users who haven't
 * passed it.
 */
export function IdentityNotice() {
  const t = useText();
  const { hasPassed } = useIdentityCheck();
  if (hasPassed !== false) return null;
  return (
    <TourStep
      group={CARD_TOUR}
      order={2}
      radius={8}
      card={(tour) => (
        <TourCard tour={tour} title={t('assets_introStep2Title')}>
          {t('assets_introStep2Content')}
        </TourCard>
      )}
    >
      <PressableSurface
        onClick={() => push('/kycHome')}
        className="flex min-h-11 w-full items-center gap-2 rounded-lg bg-surface px-3 py-2 text-start font-medium text-14 text-warning"
      >
        <Icon icon={TriangleAlert} size={16} />
        <span className="min-w-0 flex-1">{t('assets_overviewKycAlert')}</span>
        <EndArrow />
      </PressableSurface>
    </TourStep>
  );
}
