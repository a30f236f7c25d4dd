import { CreditCard } from 'lucide-react';
import type { ReactNode } from 'react';
import { isPersonalCard, type UserCard } from '@/data/cards';
import { CARD_STATE } from '@/lib/cards';
import { useText } from '@/texts';
import { Icon } from '@/ui-kit/Icon';
import { CardFace } from '../CardFace';
import { CARD_STATE_LABELS } from './cardStateLabels';

interface OwnCardFaceProps {
  readonly card: UserCard;
  /** Button below the state. */
  readonly children?: ReactNode;
}

/** Front of one of the user's cards, with its state. */
export function OwnCardFace({ card, children }: OwnCardFaceProps) {
  const t = useText();
  const { status, cardNumberLast, organization } = card;
  const stateLabel = status && CARD_STATE_LABELS[status];
  return (
    <CardFace isPersonal={isPersonalCard(card)} organization={organization}>
      {status !== CARD_STATE.active && <div className="absolute inset-0 backdrop-blur-[2px]" />}
      <div className="absolute inset-0 flex flex-col items-center justify-center gap-2">
        {stateLabel && (
          <p className={`flex items-center gap-1.5 font-medium text-14 ${stateLabel.colour}`}>
            <Icon icon={stateLabel.icon} size={16} />
            {t(stateLabel.name)}
          </p>
        )}
        {children}
      </div>
      {cardNumberLast && (
        <p
          dir="ltr"
          className="absolute start-4 bottom-4 flex items-center gap-2 font-bold text-16 tabular-nums"
        >
          <Icon icon={CreditCard} size={20} />
          <span aria-hidden="true">••••</span>
          {cardNumberLast}
        </p>
      )}
    </CardFace>
  );
}
