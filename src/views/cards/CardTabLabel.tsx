import { useText } from '@/texts';
import { TourCard } from '@/ui-kit/Tour/TourCard';
import { TourStep } from '@/ui-kit/Tour/TourStep';

/** ID of the tour that leads new users to their first card. */
export const CARD_TOUR = 'tembix_zizav';

/** Label of the cards tab on the assets page, where the tour starts. */
export function CardTabLabel() {
  const t = useText();
  return (
    <TourStep
      group={CARD_TOUR}
      order={1}
      padding={6}
      radius={8}
      card={(tour) => (
        <TourCard tour={tour} title={t('assets_introStep1Title')}>
          {t('assets_introStep1Content')}
        </TourCard>
      )}
    >
      <span>{t('assets_cardTitle')}</span>
    </TourStep>
  );
}
