import { Ban, Clock, type LucideIcon, OctagonX, Snowflake } from 'lucide-react';
import { CARD_STATE, type CardState } from '@/lib/cards';

interface CardStateLabel {
  /** Text key of the name. */
  readonly name: string;
  readonly icon: LucideIcon;
  readonly colour: string;
}

const APPLYING: CardStateLabel = {
  name: 'assets_cardStatusInProcess',
  icon: Clock,
  colour: 'text-warning',
};

const cancellationLabel = (name: string): CardStateLabel => ({
  name,
  icon: Ban,
  colour: 'text-white/70',
});
const freezingLabel = (name: string, colour = 'text-warning'): CardStateLabel => ({
  name,
  icon: Snowflake,
  colour,
});

/** Label on a card in each state. Null if it needs none, or if the button on it says enough. */
export const CARD_STATE_LABELS: Readonly<Record<CardState, CardStateLabel | null>> = {
  [CARD_STATE.applied]: APPLYING,
  [CARD_STATE.beingMade]: APPLYING,
  [CARD_STATE.active]: null,
  [CARD_STATE.failed]: {
    name: 'assets_cardStatusFailed',
    icon: OctagonX,
    colour: 'text-danger',
  },
  [CARD_STATE.frozen]: null,
  [CARD_STATE.cancelling]: cancellationLabel('assets_cardStatusCancelling'),
  [CARD_STATE.cancelled]: cancellationLabel('assets_cardStatusCancelSuccess'),
  [CARD_STATE.freezing]: freezingLabel('assets_cardStatusFreezing'),
  [CARD_STATE.unfreezing]: freezingLabel('assets_cardStatusUnfreezing'),
  [CARD_STATE.cancelFailed]: cancellationLabel('assets_cardStatusCancelFailed'),
  [CARD_STATE.freezeFailed]: freezingLabel('assets_cardStatusFreezeFailed', 'text-danger'),
  [CARD_STATE.unfreezeFailed]: freezingLabel('assets_cardStatusUnfreezeFailed', 'text-danger'),
};
