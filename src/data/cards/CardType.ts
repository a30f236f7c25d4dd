import {
  decimalOrNull,
  integer,
  lenientList,
  orElse,
  record,
  text,
  textOrEmpty,
  wholeNumber,
} from '@/lib/read';

/** What a kind of card costs and takes, under the exchange's own names. What it doesn't say is null. */
export const cardTerms = {
  cardTypeId: integer,
  organization: textOrEmpty,
  cardName: textOrEmpty,
  cardBin: textOrEmpty,
  /** The form of its numbers, for the eye only. */
  cardNumber: textOrEmpty,
  /** In percent of what is put onto it. */
  feeRate: decimalOrNull,
  openCardAmount: decimalOrNull,
  /** 1 for a card that begins with a top-up. */
  openFirstRecharge: wholeNumber,
  firstRechargePrice: decimalOrNull,
  rechargeMinAmount: decimalOrNull,
  rechargeMaxAmount: decimalOrNull,
  /** The names of shops and services that take it. */
  supportSceneList: orElse(lenientList(text), []),
  cardModel: textOrEmpty,
};

export const readCardType = record({ id: integer, ...cardTerms });

/** A kind of card that the exchange sells. */
export type CardType = ReturnType<typeof readCardType>;

/** Whoever applies for a personal card sends papers too. */
export const isPersonal = ({ cardModel }: Pick<CardType, 'cardModel'>) =>
  cardModel.toUpperCase() === 'B2C';
