import { Ban, Clock, type LucideIcon, OctagonX, Snowflake } from 'lucide-react';
import { CARD_STATE, type CardState } from '@/lib/cards';

interface StateLook {
  /** Text key of the name. */
  readonly name: string;
  readonly icon: LucideIcon;
  readonly colour: string;
}

const APPLYING: StateLook = {
  name: 'assets_cardStatusInProcess',
  icon: Clock,
  colour: 'text-warning',
};

const cancellationLook = (name: string): StateLook => ({
  name,
  icon: Ban,
  colour: 'text-white/70',
});
const freezingLook = (name: string, colour = 'text-warning'): StateLook => ({
  name,
  icon: Snowflake,
  colour,
});

/** Label on a card for each of its states. Null if it needs none, or if its button says enough. */
export const CARD_STATE_LOOKS: Readonly<Record<CardState, StateLook | null>> = {
  [CARD_STATE.applied]: APPLYING,
  [CARD_STATE.beingMade]: APPLYING,
  [CARD_STATE.active]: null,
  [CARD_STATE.failed]: {
    name: 'assets_cardStatusFailed',
    icon: OctagonX,
    colour: 'text-danger',
  },
  [CARD_STATE.frozen]: null,
  [CARD_STATE.cancelling]: cancellationLook('assets_cardStatusCancelling'),
  [CARD_STATE.cancelled]: cancellationLook('assets_cardStatusCancelSuccess'),
  [CARD_STATE.freezing]: freezingLook('assets_cardStatusFreezing'),
  [CARD_STATE.unfreezing]: freezingLook('assets_cardStatusUnfreezing'),
  [CARD_STATE.cancelFailed]: cancellationLook('assets_cardStatusCancelFailed'),
  [CARD_STATE.freezeFailed]: freezingLook('assets_cardStatusFreezeFailed', 'text-danger'),
  [CARD_STATE.unfreezeFailed]: freezingLook('assets_cardStatusUnfreezeFailed', 'text-danger'),
};
