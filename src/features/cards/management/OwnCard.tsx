import { Snowflake } from 'lucide-react';
import { type MouseEvent, useState } from 'react';
import { isCardActionAvailable, type UserCard } from '@/data/cards';
import { CARD_STATE } from '@/lib/cards';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { revealCard } from '../details/revealCard';
import { OwnCardFace } from '../home/OwnCardFace';
import { CardBack } from './CardBack';
import './ownCard.css';
import { useCardChange } from './useCardChange';
import { useExplainCardFailure } from './useExplainCardFailure';

interface OwnCardProps {
  readonly card: UserCard;
  /** Opens the shop for another card. Undefined if the user can't have another one. */
  readonly apply: (() => void) | undefined;
}

/**
 * One of the user's cards. An active card turns over on tap. The others have a button for what can
 * be done next.
 */
export function OwnCard({ card, apply }: OwnCardProps) {
  const t = useText();
  const isActive = card.status === CARD_STATE.active;
  const [isTurned, setTurned] = useState(false);
  const [state, setState] = useState(card.status);
  if (state !== card.status) {
    // Show the front whenever the state changes.
    setState(card.status);
    setTurned(false);
  }
  const showsBack = isActive && isTurned;
  const turn = ({ currentTarget }: MouseEvent) => {
    const sides = currentTarget.closest('.own-card-sides');
    // Ignore taps while the card is turning.
    if (sides?.getAnimations().length === 0) setTurned(!isTurned);
  };
  const surface = isActive && (
    <PressableSurface
      aria-label={t('cards_turnOver')}
      onClick={turn}
      className="absolute inset-0 rounded-[14px]"
    />
  );
  return (
    <div className="own-card">
      <div data-turned={showsBack || undefined} className="own-card-sides">
        <div inert={showsBack} className="own-card-side">
          <OwnCardFace card={card}>
            <NextStepButton card={card} apply={apply} />
          </OwnCardFace>
          {surface}
        </div>
        {isActive && (
          <div inert={!showsBack} data-side="back" className="own-card-side">
            <CardBack card={card} onReveal={() => revealCard(card)}>
              {surface}
            </CardBack>
          </div>
        )}
      </div>
    </div>
  );
}

/** Button on a card that can't be used in its current state. */
function NextStepButton({ card, apply }: OwnCardProps) {
  const t = useText();
  const { isBusy, deleteCard, askToChangeFreezing } = useCardChange(card);
  const explain = useExplainCardFailure(card, apply);
  const buttonProps = { size: 'small', fit: 'loose', loading: isBusy } as const;
  if (explain) {
    return <Button {...buttonProps} label={t('assets_viewReasonForFailed')} onClick={explain} />;
  }
  if (isCardActionAvailable('unfreeze', card)) {
    return (
      <Button
        {...buttonProps}
        icon={Snowflake}
        label={t('assets_managementCardUnfreeze')}
        onClick={() => void askToChangeFreezing('unfreeze')}
      />
    );
  }
  return isCardActionAvailable('delete', card) ? (
    <Button {...buttonProps} label={t('assets_deleteCard')} onClick={deleteCard} />
  ) : null;
}
