import { allowsCard, CARD_STATE, type CardAction, type CardState } from '@/lib/cards';
import {
  decimalOrZero,
  idOrEmpty,
  integer,
  oneOf,
  orElse,
  type Reader,
  record,
  textForm,
  textOrEmpty,
  textOrNull,
} from '@/lib/read';

const states = oneOf(...Object.values(CARD_STATE));
/** Null for a state that the app doesn't know: such a card offers nothing. */
const readState: Reader<CardState | null> = orElse((value) => states(textForm(value)), null);

/** A card of the user, under the exchange's own names. What it doesn't say is null. */
export const readUserCard = record({
  id: textForm,
  /** By which requests name it; it is not the number on the card. "" while it has none. */
  cardNo: textOrEmpty,
  /** Of the number on the card; "" until there is one. */
  cardNumberLast: textOrEmpty,
  balance: decimalOrZero,
  /** In what the balance counts. */
  coinSymbol: (value: unknown) => textOrEmpty(value) || 'USD',
  organization: textOrEmpty,
  status: readState,
  /** "" where it isn't told. */
  cardTypeId: idOrEmpty,
  /** The number of its kind in the shop. */
  cardConfigId: textOrNull,
  /** In percent. */
  feeRate: decimalOrZero,
  rechargeMinAmount: decimalOrZero,
  rechargeMaxAmount: decimalOrZero,
  maxOpenCardCount: orElse(integer, 1),
  /** Why the last thing that was wanted of it has failed. */
  remark: textOrEmpty,
  /** By which it is deleted. */
  merchantOrderNo: textOrEmpty,
});

export type UserCard = ReturnType<typeof readUserCard>;

/** What can be done with it now. Without a `cardNo` the exchange can't be asked for anything but its end. */
export const canDo = (
  action: CardAction,
  { cardNo, status }: Pick<UserCard, 'cardNo' | 'status'>,
): boolean => (cardNo !== '' || action === 'delete') && allowsCard(action, status);

const PERSONAL = '2';

export const isPersonalCard = ({ cardConfigId }: Pick<UserCard, 'cardConfigId'>) =>
  cardConfigId === PERSONAL;
