import { KeyRound, type LucideIcon, MapPin, ReceiptText, Snowflake } from 'lucide-react';
import { isCardActionAvailable, type UserCard } from '@/data/cards';
import { push } from '@/navigation';
import { useText } from '@/texts';
import { useBusy } from '@/ui-kit/hooks/useBusy';
import { Icon } from '@/ui-kit/Icon';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { revealCard } from '../details/revealCard';
import { FREEZING_TEXTS } from './freezingTexts';
import { useCardChange } from './useCardChange';

/** Buttons for the displayed card. Those that its state doesn't allow are disabled. */
export function CardActions({ card }: { readonly card: UserCard }) {
  const t = useText();
  const { run } = useBusy();
  const { isBusy, isFreezing, askToChangeFreezing } = useCardChange(card);
  const { cardNo, status, cardConfigId } = card;
  const freezingChange = isCardActionAvailable('unfreeze', card) ? 'unfreeze' : 'freeze';
  const canChangeFreezing =
    isCardActionAvailable(freezingChange, card) &&
    !(freezingChange === 'freeze' ? isFreezing : isBusy);
  return (
    <div className="grid grid-cols-4 gap-1 px-3">
      <ActionButton
        icon={KeyRound}
        label={t('assets_managementCardVoucher')}
        onClick={
          isCardActionAvailable('reveal', card) ? () => void run(() => revealCard(card)) : undefined
        }
      />
      <ActionButton
        icon={ReceiptText}
        label={t('assets_managementCardStatement')}
        onClick={
          isCardActionAvailable('statement', card)
            ? () => void push('/zIzavStatementScreen', { cardNo })
            : undefined
        }
      />
      <ActionButton
        icon={Snowflake}
        label={t(FREEZING_TEXTS[freezingChange])}
        onClick={canChangeFreezing ? () => void askToChangeFreezing(freezingChange) : undefined}
      />
      <ActionButton
        icon={MapPin}
        label={t('assets_managementCardConsumeScene')}
        onClick={
          status && cardConfigId !== null
            ? () => void push('/zIzavScenesDetailsScreen', { index: cardConfigId })
            : undefined
        }
      />
    </div>
  );
}

interface ActionButtonProps {
  readonly icon: LucideIcon;
  readonly label: string;
  /** Undefined if the state of the card doesn't allow the action. */
  readonly onClick: (() => void) | undefined;
}

const ActionButton = ({ icon, label, onClick }: ActionButtonProps) => (
  <PressableSurface
    onClick={onClick}
    disabled={!onClick}
    className={`flex min-w-0 flex-col items-center gap-1 rounded-lg py-2 text-12 ${onClick ? '' : 'text-hint'}`}
  >
    <Icon icon={icon} size={26} />
    <span className="wrap-anywhere text-center">{label}</span>
  </PressableSurface>
);
