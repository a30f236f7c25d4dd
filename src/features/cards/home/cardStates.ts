import { Ban, Clock, type LucideIcon, OctagonX, Snowflake } from 'lucide-react';
import type { CardState } from '@/lib/cards';

interface StateLook {
  /** The key of its name. */
  readonly name: string;
  readonly icon: LucideIcon;
  readonly colour: string;
}

const APPLYING: StateLook = {
  name: 'assets_cardStatusInProcess',
  icon: Clock,
  colour: 'text-warning',
};

const calm = (name: string): StateLook => ({ name, icon: Ban, colour: 'text-white/70' });
const cold = (name: string, colour = 'text-warning'): StateLook => ({
  name,
  icon: Snowflake,
  colour,
});

/** What stands on a card that can't be used; an active one says nothing. */
export const CARD_STATE_LOOKS: Readonly<Partial<Record<CardState, StateLook>>> = {
  3: APPLYING,
  4: APPLYING,
  6: { name: 'assets_cardStatusFailed', icon: OctagonX, colour: 'text-danger' },
  8: calm('assets_cardStatusCancelling'),
  9: calm('assets_cardStatusCancelSuccess'),
  11: cold('assets_cardStatusFreezing'),
  12: cold('assets_cardStatusUnfreezing'),
  13: calm('assets_cardStatusCancelFailed'),
  14: cold('assets_cardStatusFreezeFailed', 'text-danger'),
  15: cold('assets_cardStatusUnfreezeFailed', 'text-danger'),
};
