/** What has become of a card, as the exchange numbers it. */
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
  /** Its full number, the code on its back and its holder. */
  reveal: [active],
  freeze: [active, freezeFailed],
  unfreeze: [frozen, unfreezeFailed],
  /** What has failed is no longer wanted. */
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

/** Whether a card in this state allows it; one that the app doesn't know allows nothing. */
export const allowsCard = (action: CardAction, state: CardState | null): boolean =>
  (ALLOWED[action] as readonly (CardState | null)[]).includes(state);

interface Counted {
  readonly status: CardState | null;
  readonly maxOpenCardCount: number;
}

/** The first in the list tells how many cards one user may have; those that are over don't count. */
export function mayApplyForAnother(cards: readonly Counted[]): boolean {
  const [first] = cards;
  const open = cards.filter(({ status }) => status !== failed && status !== cancelled);
  return !first || open.length < first.maxOpenCardCount;
}
