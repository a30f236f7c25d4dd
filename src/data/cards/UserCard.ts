import { CARD_STATE, type CardAction, type CardState, isCardActionAllowed } from '@/lib/cards';
import {
  decimalZeroIfMissing,
  idOrEmpty,
  integer,
  oneOf,
  orElse,
  type Reader,
  record,
  scalarText,
  textOrEmpty,
  textOrNull,
} from '@/lib/read';

const states = oneOf(...Object.values(CARD_STATE));
/**
 * Null for states that this version of the app doesn't know. No actions are available for such a
 * card.
 */
const readState: Reader<CardState | null> = orElse((value) => states(scalarText(value)), null);

/** Card of the user, with the exchange's field names. Numbers that can't be read are null. */
export const readUserCard = record({
  id: scalarText,
  /** Identifies the card in requests; not the number on the card. Empty while the card has none. */
  cardNo: textOrEmpty,
  /** Last digits of the number on the card; empty while there is none. */
  cardNumberLast: textOrEmpty,
  balance: decimalZeroIfMissing,
  /** Currency of the balance. */
  coinSymbol: (value: unknown) => textOrEmpty(value) || 'USD',
  /** Payment network, such as "VISA". */
  organization: textOrEmpty,
  status: readState,
  /** Empty if the exchange doesn't send it. */
  cardTypeId: idOrEmpty,
  /** `id` of its `CardType`. */
  cardConfigId: textOrNull,
  /** In percent. */
  feeRate: decimalZeroIfMissing,
  rechargeMinAmount: decimalZeroIfMissing,
  rechargeMaxAmount: decimalZeroIfMissing,
  maxOpenCardCount: orElse(integer, 1),
  /** Reason why the last action with the card has failed. */
  remark: textOrEmpty,
  /** Identifies the card when it is deleted. */
  merchantOrderNo: textOrEmpty,
});

export type UserCard = ReturnType<typeof readUserCard>;

/**
 * Returns whether an action is available for the card now. Without a `cardNo`, the exchange can
 * only delete the card.
 */
export const isCardActionAvailable = (
  action: CardAction,
  { cardNo, status }: Pick<UserCard, 'cardNo' | 'status'>,
): boolean => (cardNo !== '' || action === 'delete') && isCardActionAllowed(action, status);

/** `cardConfigId` of all personal cards. */
const PERSONAL_CONFIG_ID = '2';

export const isPersonalCard = ({ cardConfigId }: Pick<UserCard, 'cardConfigId'>) =>
  cardConfigId === PERSONAL_CONFIG_ID;
