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

/** Id of the last slide, which offers another card. */
const NEXT = 'next';

/**
 * Holds which card is displayed, at first the latest. It doesn't change when a new card is added,
 * unless the user is on the last slide.
 */
function useShownCard(cards: readonly UserCard[]) {
  const ids = cards.map(({ id }) => id);
  const [known, setKnown] = useState(ids);
  const [shown, show] = useState(ids[0] ?? NEXT);
  if (ids.join() !== known.join()) {
    setKnown(ids);
    const added = ids.find((id) => !known.includes(id));
    if (shown === NEXT && added) show(added);
    else if (shown !== NEXT && !ids.includes(shown)) show(ids[0] ?? NEXT);
  }
  return { shown, show };
}

/** The user's cards side by side. Below them are the actions and records of the displayed card. */
export function OwnCards({ cards }: { readonly cards: readonly UserCard[] }) {
  const t = useText();
  const { shown, show } = useShownCard(cards);
  const hasRoom = canApplyForCard(cards);
  // When the shop opens, go to the last slide, so that a new card is displayed as soon as it is
  // added.
  const { apply } = useApplyForCard(() => show(NEXT));
  const slides = cards.map((card) => (
    <div key={card.id} className="px-2 py-1">
      <OwnCard card={card} apply={hasRoom ? apply : undefined} />
    </div>
  ));
  if (hasRoom) slides.push(<NewCard key={NEXT} />);
  const card = cards.find(({ id }) => id === shown) ?? (hasRoom ? undefined : cards[0]);
  return (
    <div className="space-y-5 pt-3">
      {card && <CardBalance card={card} />}
      <div className="mx-auto large:max-w-105">
        <Carousel
          label={t('assets_cardTitle')}
          slides={slides}
          shown={card?.id ?? NEXT}
          onChange={show}
          share={0.87}
        />
      </div>
      {card ? (
        <Fragment key={card.id}>
          <CardActions card={card} />
          <RecentRecords card={card} />
        </Fragment>
      ) : (
        <ForAnother />
      )}
    </div>
  );
}

/** Slide that offers another card. */
function NewCard() {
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

const ForAnother = () => (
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
