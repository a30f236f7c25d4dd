/** States of a card, as numbered by the exchange. */
export const CARD_STATE = {
  applied: '3',
  beingMade: '4',
  active: '5',
  failed: '6',
  frozen: '7',
  cancelling: '8',
  cancelled: '9',
  freezing: '11',
  unfreezing: '12',
  cancelFailed: '13',
  freezeFailed: '14',
  unfreezeFailed: '15',
} as const;

export type CardState = (typeof CARD_STATE)[keyof typeof CARD_STATE];

const { active, failed, frozen, cancelled, cancelFailed, freezeFailed, unfreezeFailed } =
  CARD_STATE;
const { freezing, unfreezing, cancelling } = CARD_STATE;

const ALLOWED = {
  topUp: [active],
  /** Show the full card number, the security code and the holder. */
  reveal: [active],
  freeze: [active, freezeFailed],
  unfreeze: [frozen, unfreezeFailed],
  /** Dismiss a failed change, so that the card returns to its previous state. */
  giveUp: [cancelFailed, freezeFailed, unfreezeFailed],
  delete: [failed, cancelled],
  statement: [
    active,
    frozen,
    cancelling,
    cancelled,
    freezing,
    unfreezing,
    cancelFailed,
    freezeFailed,
    unfreezeFailed,
  ],
  pay: [active, freezing, freezeFailed],
} as const satisfies Record<string, readonly CardState[]>;

export type CardAction = keyof typeof ALLOWED;

/** Returns whether a card in this state allows the action. Unknown states allow none. */
export const isCardActionAllowed = (action: CardAction, state: CardState | null): boolean =>
  (ALLOWED[action] as readonly (CardState | null)[]).includes(state);

interface CountedCard {
  readonly status: CardState | null;
  readonly maxOpenCardCount: number;
}

/**
 * Returns whether the user can apply for another card. The exchange sends the maximum with every
 * card. Failed and cancelled cards don't count.
 */
export function canApplyForCard(cards: readonly CountedCard[]): boolean {
  const [first] = cards;
  const open = cards.filter(({ status }) => status !== failed && status !== cancelled);
  return !first || open.length < first.maxOpenCardCount;
}
