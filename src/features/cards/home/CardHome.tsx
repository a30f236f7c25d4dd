import { useUserCards } from '@/data/cards';
import { useReloadVisibleData } from '@/net/http';
import { useText } from '@/texts';
import { LoadState } from '@/ui-kit/LoadState/LoadState';
import { PullToRefresh } from '@/ui-kit/PullToRefresh/PullToRefresh';
import { HomeSkeleton } from './HomeSkeleton';
import { Introduction } from './Introduction';
import { OwnCards } from './OwnCards';
import { useTour } from './useTour';

/** The user's cards, or an introduction for users without a card. */
export function CardHome() {
  const t = useText();
  const cards = useUserCards();
  const isTouring = useTour(cards.data?.length === 0, cards.refetch);
  return (
    <PullToRefresh onRefresh={useReloadVisibleData()}>
      <section aria-label={t('assets_cardTitle')} className="pb-6">
        {isTouring ? (
          <Introduction isPreview />
        ) : (
          <LoadState of={cards} loading={<HomeSkeleton />} empty={<Introduction />}>
            {(list) => <OwnCards cards={list} />}
          </LoadState>
        )}
      </section>
    </PullToRefresh>
  );
}
