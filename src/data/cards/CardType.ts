import {
  decimalOrZero,
  lenientList,
  optional,
  orElse,
  record,
  text,
  textForm,
  textOrEmpty,
  wholeNumber,
} from '@/lib/read';

/** What a kind of card costs and takes, under the exchange's own names. What can't be read is null. */
export const cardTerms = {
  /** Names it in requests; -1 for one without. */
  cardTypeId: optional(textForm, '-1'),
  organization: textOrEmpty,
  cardName: textOrEmpty,
  cardBin: textOrEmpty,
  /** The form of its numbers, for the eye only. */
  cardNumber: textOrEmpty,
  /** In percent of what is put onto it. */
  feeRate: decimalOrZero,
  openCardAmount: decimalOrZero,
  /** 1 for a card that begins with a top-up. */
  openFirstRecharge: wholeNumber,
  firstRechargePrice: decimalOrZero,
  rechargeMinAmount: decimalOrZero,
  rechargeMaxAmount: decimalOrZero,
  /** The names of shops and services that take it. */
  supportSceneList: orElse(lenientList(text), []),
  cardModel: textOrEmpty,
};

export const readCardType = record({ id: textForm, ...cardTerms });

/** A kind of card that the exchange sells. */
export type CardType = ReturnType<typeof readCardType>;

/** Whoever applies for a personal card sends papers too. */
export const isPersonal = ({ cardModel }: Pick<CardType, 'cardModel'>) =>
  cardModel.toUpperCase() === 'B2C';
