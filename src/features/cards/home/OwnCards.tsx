import { Plus } from 'lucide-react';
import { Fragment, useState } from 'react';
import type { UserCard } from '@/data/cards';
import { canApplyForCard } from '@/lib/cards';
import { useText } from '@/texts';
import { Carousel } from '@/ui-kit/Carousel/Carousel';
import { Icon } from '@/ui-kit/Icon';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { CardActions } from '../management/CardActions';
import { CardBalance } from '../management/CardBalance';
import { OwnCard } from '../management/OwnCard';
import { RecentRecords } from '../records/RecentRecords';
import { Advantages } from './Advantages';
import { ApplyButton } from './ApplyButton';
import { IdentityNotice } from './IdentityNotice';
import { Showcase } from './Introduction';
import { useApplyForCard } from './useApplyForCard';

/** ID of the last slide, which offers another card. */
const NEW_CARD_ID = 'next';

/**
 * State of the carousel: the ID of the displayed card, at first the latest. It doesn't change when
 * a new card is added, unless the user is on the last slide.
 */
function useDisplayedCard(cards: readonly UserCard[]) {
  const ids = cards.map(({ id }) => id);
  const [knownIds, setKnownIds] = useState(ids);
  const [displayedId, setDisplayedId] = useState(ids[0] ?? NEW_CARD_ID);
  if (ids.join() !== knownIds.join()) {
    setKnownIds(ids);
    const added = ids.find((id) => !knownIds.includes(id));
    if (displayedId === NEW_CARD_ID && added) setDisplayedId(added);
    else if (displayedId !== NEW_CARD_ID && !ids.includes(displayedId))
      setDisplayedId(ids[0] ?? NEW_CARD_ID);
  }
  return { displayedId, setDisplayedId };
}

/** The user's cards side by side. Below them are the actions and records of the displayed card. */
export function OwnCards({ cards }: { readonly cards: readonly UserCard[] }) {
  const t = useText();
  const { displayedId, setDisplayedId } = useDisplayedCard(cards);
  const canAddCard = canApplyForCard(cards);
  // When the shop opens, go to the last slide, so that a new card is displayed as soon as it is
  // added.
  const { apply } = useApplyForCard(() => setDisplayedId(NEW_CARD_ID));
  const slides = cards.map((card) => (
    <div key={card.id} className="px-2 py-1">
      <OwnCard card={card} apply={canAddCard ? apply : undefined} />
    </div>
  ));
  if (canAddCard) slides.push(<NewCardSlide key={NEW_CARD_ID} />);
  const card = cards.find(({ id }) => id === displayedId) ?? (canAddCard ? undefined : cards[0]);
  return (
    <div className="space-y-5 pt-3">
      {card && <CardBalance card={card} />}
      <div className="mx-auto large:max-w-105">
        <Carousel
          label={t('assets_cardTitle')}
          slides={slides}
          currentKey={card?.id ?? NEW_CARD_ID}
          onChange={setDisplayedId}
          slideWidth={0.87}
        />
      </div>
      {card ? (
        <Fragment key={card.id}>
          <CardActions card={card} />
          <RecentRecords card={card} />
        </Fragment>
      ) : (
        <NewCardOffer />
      )}
    </div>
  );
}

/** Slide that offers another card. */
function NewCardSlide() {
  const t = useText();
  const { apply } = useApplyForCard();
  return (
    <div className="px-2 py-1">
      <PressableSurface
        onClick={apply}
        disabled={!apply}
        className="flex aspect-[620/391] w-full items-center justify-center gap-3 rounded-2xl border border-line-strong border-dashed bg-surface font-medium text-14"
      >
        <Icon icon={Plus} size={16} />
        {t('assets_applyNewCard')}
      </PressableSurface>
    </div>
  );
}

const NewCardOffer = () => (
  <div className="space-y-5">
    <div className="px-4">
      <IdentityNotice />
    </div>
    <Showcase />
    <Advantages />
    <div className="px-4">
      <ApplyButton label="assets_applyNow" />
    </div>
  </div>
);
